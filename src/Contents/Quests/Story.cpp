/*
 * Shows a story's pages with a scene, the speaker's picture and the text. The conversation hands
 * over pages with Tell() and clears them with Wait(); the buttons turn the pages or report back to
 * it. Turn() is the one place that changes the page, the pictures and the positions of the
 * buttons, so that they stay in step. Closing the window drops the pages and pictures and tells
 * the conversation to forget the story.
 */
#include "Quests/Story.h"

#include "Graphic/Quads.h"
#include "Graphic/TextCodes.h"
#include "Quests/Conversation.h"

namespace {

constexpr ButtonLook Small{"btn_game", 0, {53, 54, 55, 53}};
constexpr TextId CloseText{471, 0}, PreviousText{608, 0}, NextText{608, 1};

// Positions of the buttons in the corner and in the middle.
constexpr int Row = 385;
constexpr Point Right{603, Row}, BesideRight{541, Row}, Middle{412, Row}, BesideMiddle{364, Row},
    Alone{388, Row};

constexpr int PortraitFrame = 15; // index in the list of portraits, which follow it

// A speaker without a portrait gets a common one.
int PortraitOf(const Ui& ui, int number) {
    constexpr int nobody = 99, anybody = 9;
    const auto all = ui.images.GetImage("quest");
    // The highest portrait number in the loaded list. With 30 pictures it is 14: number 14 gives
    // index 29, while 20, 99 and negative numbers give the common portrait at 24. If the list
    // isn't loaded, it is 0.
    const int last = all && all->count() > 0 ? all->Getimgdata(0).count() - 1 - PortraitFrame : 0;
    return PortraitFrame + (number == nobody || number < 0 || number > last ? anybody : number);
}

} // namespace

Story::Story(Ui& ui, const ImageSource& files, Conversation& conversation)
    : window{ui,
             {.id = Id,
              .images = {{"quest", "data\\quest\\quest.dat", ImageFile::TextureList}},
              .size = Screen}},
      m_conversation{conversation}, m_files{files} {
    Buttons({
        {"Next",
         Right,
         Small,
         [this] { Turn(m_page + 1); },
         {.when = [this] { return !IsLast(); }, .key = Key::Enter}},
        {"Previous",
         BesideRight,
         Small,
         [this] { Turn(m_page - 1); },
         {.when = [this] { return m_page > 0; }}},
        {"Close",
         Right,
         Small,
         [this] { m_conversation.Answer(); },
         {.when = [this] { return !m_pages.empty() && IsLast(); }, .key = Key::Enter}},
        {"Exit", {624, 338}, Cross, [this] { m_conversation.Leave(); }, {.key = Key::Escape}},
    });
}

void Story::OnOpen(int) {
    m_held = m_ui.held.Everything({.windows = {Id}, .questions = true});
    m_frame = m_files.Frame();
}

void Story::OnClose() {
    Wait();
    m_frame = {};
    m_held.reset();
    m_conversation.Forget();
}

void Story::Tell(std::vector<StoryPage> pages) {
    m_pages = std::move(pages);
    // A player on a page that still exists stays there; otherwise the last page opens. The list
    // must have at least one page. A new story begins on its first page only if Wait() has set
    // m_page back before.
    Turn(std::min(m_page, m_pages.size() - 1));
}

void Story::Wait() {
    m_pages.clear();
    m_page = 0;
    // Goes together with the pictures. If the old numbers stayed, Turn() would take the same scene
    // for loaded and leave it blank.
    m_shown = {};
    m_scene = m_figure = {};
}

void Story::Turn(std::size_t page) {
    m_page = page;
    const auto& [speaker, pictures, lines, middle] = m_pages[page];
    // Pictures are read from files, so only those whose number has changed are loaded again.
    if (m_shown.scene != pictures.scene) m_scene = m_files.Scene(pictures.scene);
    if (m_shown.figure != pictures.figure) m_figure = m_files.Figure(pictures.figure);
    m_shown = pictures;

    const auto place = [this](const char* name, Point at) { Button(name).SetPosition(at); };
    place("Next", middle ? Middle : Right);
    place("Previous", middle ? BesideMiddle : BesideRight);
    // Next and Close can share a place because they are never visible together. On a first page in
    // the middle there is no Previous either, so Close stands alone.
    place("Close", !middle ? Right : page == 0 ? Alone : Middle);
    UpdateControls();
    // The buttons may have moved under a mouse that stands still.
    m_ui.routing.refresh_button_hover();
}

void Story::DrawContent(const Canvas& canvas) {
    constexpr int dark = 160;
    constexpr int feet = 426, middle = 194;
    draw_screen_fade(canvas.target(), dark);
    canvas.Picture({144, 42}, m_scene);
    canvas.Picture({61, 321}, m_frame);
    if (m_pages.empty()) return;
    if (!m_figure.empty()) {
        // The figure stands on a fixed line, centred around x = 194. One of 200 x 300 is drawn at
        // {94, 126}.
        canvas.Picture({middle - m_figure.size.width / 2, feet - m_figure.size.height}, m_figure);
    } else if (m_shown.portrait >= 0) {
        canvas.Picture({152, 339}, m_ui.Picture({"quest", 0, PortraitFrame}));
        canvas.Picture({156, 343}, m_ui.Picture({"quest", 0, PortraitOf(m_ui, m_shown.portrait)}));
    }
}

void Story::DrawOver(const Canvas& canvas) {
    for (const auto& [name, text] :
         {std::pair{"Close", CloseText}, {"Previous", PreviousText}, {"Next", NextText}}) {
        const button_type& button = Button(name);
        if (button.seen())
            canvas.Text(button.at + Point{button.size.width / 2, button.size.height / 2 - 5},
                        m_ui.texts.GetGameText(text), Align::Centre);
    }
    if (m_pages.empty()) return;
    const StoryPage& page = m_pages[m_page];
    DrawSpeaker(canvas, page.speaker);
    constexpr int middle = 372, step = 14;
    // Centres the lines around y = 372: one line stands at 372, three at 358, 372 and 386.
    Point at{244, middle - step / 2 * (static_cast<int>(page.lines.size()) - 1)};
    for (const std::string& line : page.lines) canvas.Text(std::exchange(at, at + Point{0, step}), line);
}

// Draws the name below the portrait, cut to fit.
void Story::DrawSpeaker(const Canvas& canvas, const std::string& name) const {
    constexpr std::size_t room = 12;
    const auto length = strip_color_codes(name).size();
    // Colour codes take no room, so they aren't counted. Names of up to 12 characters end at a
    // fixed position on the right; longer ones start at 158 and run to the right.
    const Point at{length > room ? 158 : length == room ? 225 : 222, 405};
    const Align align = length > room ? Align::Left : Align::Right;
    canvas.Text(at, "$9" + name, align);
    // The second copy, one pixel up and to the left, leaves the first visible as a shadow.
    canvas.Text(at - Point{1, 1}, "$6" + name, align);
}
