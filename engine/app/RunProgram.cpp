/*
 * Starts a program with silent streams and suspends the coroutine until it ends; -1 stands for a
 * failed start and for an end by a signal alike.
 */
#include "engine/app/RunProgram.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

Task<int> RunProgram(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawn_file_actions_t silent;
  posix_spawn_file_actions_init(&silent);
  for (int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
    posix_spawn_file_actions_addopen(&silent, stream, "/dev/null", O_RDWR, 0);
  pid_t process = 0;
  const int error = posix_spawnp(&process, arguments[0], &silent, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&silent);
  if (error != 0) co_return -1;
  int status = 0;
  // WNOHANG makes waitpid return 0 while the program still runs, instead of blocking the game's
  // frames.
  co_await Until([process, &status] { return waitpid(process, &status, WNOHANG) != 0; });
  co_return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}
