#!/usr/bin/python3
"""A desktop's notification service that writes down what it shows and takes away."""
import sys

import dbus
import dbus.mainloop.glib
import dbus.service
from gi.repository import GLib

NAME = 'org.freedesktop.Notifications'
seen = open(sys.argv[1], 'a', buffering=1)


class Service(dbus.service.Object):
    last = 0

    @dbus.service.method(NAME, in_signature='susssasa{sv}i', out_signature='u')
    def Notify(self, app, replaces, icon, title, text, actions, hints, milliseconds):
        self.last += 1
        print('shown', app, title, text, sep='|', file=seen)
        return self.last

    @dbus.service.method(NAME, in_signature='u')
    def CloseNotification(self, number):
        print('taken away', file=seen)
        self.NotificationClosed(number, 3)

    @dbus.service.signal(NAME, signature='uu')
    def NotificationClosed(self, number, reason):
        pass

    @dbus.service.method(NAME, out_signature='ssss')
    def GetServerInformation(self):
        print('asked', file=seen)
        return 'test', 'test', '1', '1.2'

    @dbus.service.method(NAME, out_signature='as')
    def GetCapabilities(self):
        return ['body']


dbus.mainloop.glib.DBusGMainLoop(set_as_default=True)
bus = dbus.SessionBus()
name = dbus.service.BusName(NAME, bus)
service = Service(bus, '/' + NAME.replace('.', '/'))
GLib.MainLoop().run()
