/*
 * Checks text from its markup to the quads that are drawn for it. Some tests build a Label in a
 * TestWorld and ask for its size, line count or caret places; others drive MarkedText and
 * ShapedText directly. With ShapedText, Read comes first, and Lines, BestLines, ByteOf and Place
 * then speak of the text that was read last. The font set and its language are global, so they
 * affect each text that is read after Fonts::Use.
 */
#include "engine/draw/Pages.h"
#include "engine/test/TestWorld.h"
#include "engine/text/Font.h"
#include "engine/text/Label.h"
#include "engine/text/ShapedText.h"
#include "engine/text/Unicode.h"

namespace {

class LabelTest : public testing::Test {
 protected:
  // The font set outlives a test, so one that switched to Japanese would otherwise change how the
  // next one breaks its lines.
  void TearDown() override { Fonts::Use("Latin", "en"); }
  // The attributes go through the markup but the text doesn't, so a text may hold tags and quotes
  // without being escaped. The label belongs to the world, so several may be used side by side.
  Label& Make(const std::string& attributes, const std::string& text) {
    Label& label = world.Make<Label>("<label " + attributes + "/>");
    label.SetText(text);
    return label;
  }
  TestWorld world;
};

/// The lines of a text that is broken at that width, as they read.
std::vector<std::string> LinesOf(const std::string& text, float width) {
  // Lines count in letters, which ByteOf turns into places in the UTF-8 text. A blank at which a
  // line breaks is in neither line. The width isn't in a label's units: seven full-width Japanese
  // characters fill a width of 7.
  ShapedText shaped;
  shaped.Read(text, false);
  std::vector<std::string> lines;
  for (const ShapedText::Line& line : shaped.Lines(width, true))
    lines.push_back(text.substr(shaped.ByteOf(line.from), shaped.ByteOf(line.to) - shaped.ByteOf(line.from)));
  return lines;
}

using Lines = std::vector<std::string>;

}  // namespace

TEST_F(LabelTest, GivesItsObjectTheSizeOfItsText) {
  Label& label = Make("align='left' x='10'", "Gold");
  Vec2 size = label.object().Size();
  EXPECT_GT(size.x, 60);
  EXPECT_EQ(label.object().Area().min.x, 0) << "it grows away from where it stands";
  label.SetText("Gold and silver");
  EXPECT_GT(label.object().Size().x, size.x * 2);
  EXPECT_EQ(label.object().Size().y, size.y);
  EXPECT_EQ(label.ShownSize(), 30) << "what it asked for is enough";
  label.SetText("Gold and silver\nand more");
  EXPECT_EQ(label.object().Size().y, size.y * 2);

  // The width is fixed at 200, while the height of 0 is left to the text and becomes the line
  // count times the height of one line.
  Label& wrapped = Make("size='200 0' wrap='true'", "Gold and silver and a horse for whoever comes first");
  EXPECT_EQ(wrapped.object().Size().x, 200);
  EXPECT_EQ(wrapped.object().Size().y, size.y * static_cast<float>(wrapped.LineCount()));
  EXPECT_GE(wrapped.LineCount(), 4);
}

TEST_F(LabelTest, ShrinksThenBreaksThenIsCut) {
  const std::string text = "Upgrade all castles";
  // Without a size the label is as wide as its text at the full size of 30, so each share below is
  // a part of what one line needs.
  float width = Make("", text).object().Size().x;
  auto make = [&](float share, float height) -> Label& {
    return Make(fmt::format("size='{} {}'", width * share, height), text);
  };
  EXPECT_EQ(make(1, 84).ShownSize(), 30);
  EXPECT_EQ(make(0.9f, 84).ShownSize(), 27);
  EXPECT_EQ(make(0.9f, 84).LineCount(), 1);
  // To fit on one line at 0.7 it would need 30 * 0.7 = 21. It stops at 30 * 0.8 = 24 and breaks
  // into two lines, for which a height of 84 has room.
  EXPECT_EQ(make(0.7f, 84).ShownSize(), 24) << "never below 80 %";
  EXPECT_EQ(make(0.7f, 84).LineCount(), 2);
  // A height of 40 has no room for a second line. The place far to the right is then the end of
  // what is still shown, which comes before the 19 bytes of the text are over.
  Label& low = make(0.7f, 40);
  EXPECT_EQ(low.LineCount(), 1);
  EXPECT_LT(low.PlaceAt({1000, 0}), text.size()) << "the end is cut off";
  Label& paragraph = Make(fmt::format("size='{} 100' wrap='true'", width * 0.9f), text);
  EXPECT_EQ(paragraph.ShownSize(), 30) << "with wrap it breaks first";
  EXPECT_EQ(paragraph.LineCount(), 2);
}

TEST_F(LabelTest, LeavesNoWordAlone) {
  const std::string text = "One level more, and everybody notices it";
  float width = Make("", text).object().Size().x;
  for (const char* align : {"left", "center", "right"}) {
    // At 98 % of the full width just the last word has no room. Filling the first line as far as
    // possible would leave "it" alone in the second, so "notices" has to move down with it.
    Label& label = Make(fmt::format("size='{} 100' wrap='true' align='{}'", width * 0.98f, align), text);
    EXPECT_EQ(label.LineCount(), 2);
    EXPECT_LT(label.PlaceAt({1000, 20}), text.find("notices")) << "where the first line ends, " << align;
  }
}

TEST_F(LabelTest, ReadsTheTagsThatItKnows) {
  // A tag that is understood adds no letters, and neither do the named sprite and the line break:
  // "7 " and " 8" make 4. What isn't understood stays as text, sign by sign, such as an unknown
  // colour or a sprite without a name. Signs that belong together count once, so the six code
  // points of the Hindi word make 4.
  struct {
    const char* text;
    size_t letters;
  } cases[] = {
      {"<color=#FFAC4F>12</color>/30", 5},
      {"5% <color=green>+ 3%", 7},  // left open
      {"<color=#fff><voffset=0.1em>a</voffset>b</color>c</color>", 3},
      {"7 <sprite name=\"stat_arrow\" > 8", 4},
      {"I <3 you, <b>really</b> <color=plaid>", 37},
      {"<sprite=3>", 10},
      {"नमस्ते", 4},
      {"a\nb", 2},
  };
  for (auto& [text, letters] : cases) EXPECT_EQ(Make("", text).LetterCount(), letters) << text;
  // A plain label shows tags as they were typed: 11 signs for the tag and one for the x.
  EXPECT_EQ(Make("plain='true'", "<color=red>x").LetterCount(), 12u);

  MarkedText marked;
  marked.Read("a<color=#f00>b<voffset=0.2em>c<color=#00ff0080>d</color>e</color>f</voffset>g", false);
  // A letter holds only the number of its mark, so marks are compared by what they say and not by
  // their number.
  auto mark = [&](size_t letter) { return marked.marks[marked.letters[letter].mark]; };
  EXPECT_EQ(mark(0), TextMark{});
  EXPECT_EQ(mark(1), (TextMark{true, Color::Hex(0xff0000), 0}));
  EXPECT_EQ(mark(2), (TextMark{true, Color::Hex(0xff0000), 0.2f}));
  EXPECT_EQ(mark(3), (TextMark{true, Color::Hex(0x00ff00, 128 / 255.0f), 0.2f}));
  // The end of the inner colour brings back the outer red, so open colours are kept as a stack.
  EXPECT_EQ(mark(4), mark(2));
  // Colour and offset end independently of each other. The tags overlap here, and the offset goes
  // on after the last colour has ended.
  EXPECT_EQ(mark(5), (TextMark{false, {}, 0.2f}));
  EXPECT_EQ(mark(6), TextMark{});
}

TEST_F(LabelTest, ANameStaysInItsLine) {
  MarkedText marked;
  // One Z with 400 accents would reach far over the lines above it. Five letters are left of it
  // all, which besides the Z and the a leaves room for three accents.
  std::string tower = "Z";
  for (int i = 0; i < 400; ++i) tower += "\u0301";
  marked.Read(tower + "a", true);
  EXPECT_EQ(marked.letters.size(), 5u);
  // Here letters are code points. Real names put two marks on one letter, as in the Vietnamese and
  // the Arabic one, and must not lose any of them.
  for (const char* name : {"Nguye\u0302\u0303n", "ฤทธิ์", "क़ुरैशी", "مُحَمَّد"}) {
    marked.Read(name, true);
    EXPECT_EQ(marked.letters.size(), FromUtf8(name).size()) << name;
  }
}

TEST_F(LabelTest, BreaksLinesAsItsLanguageDoes) {
  EXPECT_EQ(LinesOf("Storm the old gate", 6), (Lines{"Storm the", "old gate"}));
  EXPECT_EQ(LinesOf("Donaudampfschiff", 5), (Lines{"Donauda", "mpfschiff"})) << "only when nothing else helps";
  EXPECT_EQ(LinesOf("성문을 지켜라", 5), (Lines{"성문을", "지켜라"})) << "Korean words stay whole";
  EXPECT_EQ(LinesOf("ปกป้องปราสาท", 4.5), (Lines{"ปกป้อง", "ปราสาท"})) << "Thai has no blanks between words";
  // The language given with the fonts also decides where the following text may break.
  Fonts::Use("Japanese", "ja");
  EXPECT_EQ(LinesOf("城を守るために戦え", 7), (Lines{"城を守るために", "戦え"}));
}

TEST_F(LabelTest, LinesEndWhereItReadsWell) {
  // In the first case the room reaches to just before "far", but the line has to end before "the",
  // so that the article stays with its noun. A case without a stroke at the place where the room
  // ends can't be read by the loop below.
  struct {
    const char *set, *language;
    std::string text;  // | as far as there is room, / where the line ends
    bool centred = false;
  } cases[] = {
      {"Latin", "en", "Icicles rain from /the |far castle."},
      {"Latin", "en", "All of this opens once more with /stage |12, where the big kettle is."},
      {"Latin", "en", "Somebody opened it. /Everybody |runs home."},
      {"Latin", "en", "Soup to take along. /The kettle has |to stay here.", true},
      {"Latin", "en", "Nothing more\n\nbut somebody /else |is here", true},
      {"Latin", "de", "Hier liegen für dich /25 |Edelsteine bereit."},
      {"Latin", "fr", "C’est ouvert, que /veux-|tu manger ?"},
      {"Latin", "ru", "Замок старый, крепкий /и |очень холодный."},
      {"Latin", "ru", "Это совсем новый /ключ |— твой."},
      {"Latin", "ru", "Ворота сегодня закрыты /опять |же из-за мороза."},
      {"Thai", "th", "มีคนเปิดหน้าต่าง /ทุกคน|ถูกพัดถอยหลัง"},
      {"Thai", "th", "เพชร ทอง และ/อื่น |ๆ ในกล่องนี้"},
      {"Korean", "ko", "성문을 다시 열려면 /이 |번호가 필요해."},
      {"Korean", "ko", "힘의 돌/(공격 |속도)"},
      {"Japanese", "ja", "好きなユニットを/つれ|ていけます。"},
      {"Japanese", "ja", "どうか一度ゆっくり見直して/くだ|さい、もう少しですから。"},
      {"Japanese", "ja", "今は、お客さまがとても/来や|すくなります、毎日。"},
      {"Japanese", "ja", "仲間みんなで、体力の/25%|ぶんです、いつも。"},
      {"Japanese", "ja", "ここではだれのねらいも/外|しません、いつでも。"},
      {"Japanese", "ja", "これはみんなの/お|城です。"},
      {"Japanese", "ja", "きのうここに預けた分を/取り|戻しますか、今すぐ。"},
      {"Japanese", "ja", "ここに出ているのは城の/攻撃|力です、今のところ。"},
      {"Chinese", "zh-Hans", "可以随时在商店里/取|消订阅。"},
      {"Chinese", "zh-Hans", "打开签到日历的/第二|排礼物。"},
      {"Chinese", "zh-Hans", "这条路上一共有/36|份礼物。"},
      {"Chinese", "zh-Hans", "我们都很喜欢/大锅|的汤。"},
      {"Chinese", "zh-Hant", "這個人每天早上都會/在|大鍋旁邊等著。"},
  };
  for (auto& [set, language, marked, centred] : cases) {
    Fonts::Use(set, language);
    // Both marks are taken out before anything is measured: expected keeps the slash, text loses
    // both. The slashes go before the stroke is looked up, so room is a byte in the text as it
    // will be shaped.
    std::string expected = marked, text = marked;
    std::erase(expected, '|');
    std::erase(text, '/');
    size_t room = text.find('|');
    text.erase(room, 1);
    ShapedText shaped;
    shaped.Read(text.substr(0, room), false);
    // The part before the stroke is measured by itself and gives the width. The small addition
    // keeps a rounding error from pushing its last letter out.
    float width = ShapedText::WidthOf(shaped.Lines()) + 0.01f;
    shaped.Read(text, false);
    std::vector<ShapedText::Line> lines = shaped.BestLines(width, centred);
    // Goes from the last line back to the second, as each slash moves the bytes behind it and
    // would make the places of later lines wrong. Lines after a line break of the text itself get
    // no slash.
    for (size_t i = lines.size(); i-- > 1;)
      if (size_t start = shaped.ByteOf(lines[i].from); text[start - 1] != '\n') text.insert(start, "/");
    EXPECT_EQ(text, expected);
  }
}

TEST_F(LabelTest, ShapesScriptsThatRunLeftward) {
  ShapedText shaped;
  shaped.Read("ab سلام cd", false);
  std::vector<ShapedText::Glyph> glyphs;
  shaped.Place(shaped.Lines().front(), glyphs);
  // Glyphs come from left to right, and each names the letter it stands for. The Arabic word is
  // letters 3 to 6 and so appears as 6, 4, 3, where 4 also stands for the alif, letter 5.
  std::vector<uint32_t> order;
  for (const ShapedText::Glyph& glyph : glyphs) order.push_back(glyph.letter);
  // Lam and alif are one glyph.
  EXPECT_EQ(order, (std::vector<uint32_t>{0, 1, 2, 6, 4, 3, 7, 8, 9}));
}

TEST_F(LabelTest, HasALetterForEveryLanguage) {
  for (const char* text : {"Ünïcödé ğış Ừ", "Щит и меч", "성문을 지켜라", "城を守れ！", "守卫城堡，開始",
                           "पत्थर की दीवार", "ปราสาท", "قلعة"})
    EXPECT_TRUE(Fonts::CanShow(text)) << text;
  EXPECT_FALSE(Fonts::CanShow("𓀀"));
  // An unknown set has to be refused before anything of the current one is given up.
  EXPECT_THROW(Fonts::Use("Klingon", "tlh"), std::exception);
  EXPECT_TRUE(Fonts::CanShow("성문")) << "the old fonts stay";
}

TEST_F(LabelTest, KnowsWhereACaretStands) {
  const std::string text = "한글 fort ";
  Label& label = Make("plain='true' align='left'", text);
  float last = -1;
  // The loop has no condition because the place behind the last letter is checked too. The text
  // ends with a blank, so a caret behind it must stand further right than one before it.
  for (size_t at = 0;; at = NextLetter(text, at)) {
    Vec2 caret = label.CaretAt(at);
    EXPECT_GT(caret.x, last) << at;
    EXPECT_EQ(label.PlaceAt(caret + Vec2{1, 0}), at);
    last = caret.x;
    if (at == text.size()) break;
  }
  // Places are bytes. Each Korean syllable takes three, so the second one runs from 3 to 6.
  EXPECT_EQ(PreviousLetter(text, 6), 3u);
  // The e is one byte and its accent two, and a caret must not stand between them.
  EXPECT_EQ(NextLetter("e\u0301!", 0), 3u) << "an accent belongs to its letter";
}

TEST_F(LabelTest, DrawsAllOutlinesBelowAllLetters) {
  Label& label = Make("style='label'", "ab <color=#ff0000>c");
  // Blue below and green above, except for the c, whose tag goes before the label's colour. If
  // each letter were drawn right after its own outline, the outline of the next would cover a part
  // of it.
  label.SetUnderlayColor({0, 0, 1, 1});
  label.SetColor({0, 1, 0, 1});
  Painter painter;
  painter.Begin({}, {{-960, -540}, {960, 540}});
  label.OnDraw(painter);
  std::vector<uint32_t> colors;
  // A quad has four vertices of one colour, so each fourth one stands for a quad. The blank has
  // none, which leaves three outlines and three letters.
  for (size_t i = 0; i < painter.Vertices().size(); i += 4) colors.push_back(painter.Vertices()[i].color);
  // The bytes are alpha, blue, green and red from the highest down.
  constexpr uint32_t red = 0xff0000ff, green = 0xff00ff00, blue = 0xffff0000;
  EXPECT_EQ(colors, (std::vector<uint32_t>{blue, blue, blue, green, green, red}));
}

TEST_F(LabelTest, DrawsItsLettersOnceWhileItGrows) {
  Label& label = Make("style='title'", "Opening");
  Painter painter;
  // Draws one frame and tells how many uploads it caused. Taking them empties the queue, so the
  // next frame counts only its own.
  auto draw = [&](float scale) {
    painter.Begin({}, {{-960, -540}, {960, 540}});
    painter.PushTransform(Transform::Of({}, 0, {scale, scale}));
    label.OnDraw(painter);
    return Pages::TakeUploads().size();
  };
  // "Opening" has six different letters, so this is at least two uploads for each. They are made
  // large enough at once that growing to full size needs no others.
  EXPECT_GE(draw(0.05f), 12u);
  for (float scale = 0.1f; scale < 1.2f; scale += 0.1f) EXPECT_EQ(draw(scale), 0u) << scale;
  for (int frame = 0; frame < 10; ++frame) EXPECT_EQ(draw(1), 0u);
  size_t letters = 0;
  // The uploads are summed over ten frames because new letters are made only once the size has
  // stayed for a while, and not in a certain frame.
  for (int frame = 0; frame < 10; ++frame) letters += draw(1.4f);
  EXPECT_GE(letters, 12u) << "at rest it gets letters of its size";
}
