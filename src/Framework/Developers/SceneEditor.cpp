/*
 * Lets developers arrange pictures in scenes, on top of the login screen. m_tree holds scenes,
 * their groups and the groups' layers; m_selected is a place in that tree, and Select sets it and
 * refills the panel's boxes. F8 opens the editor, which adds its drawing hook and takes over the
 * typing boxes, and closing gives both back. While it is open, key presses and the mouse stop
 * here. Dropped files arrive through TakeFile, and Save writes each scene to the download folder.
 */
#include "Framework/Developers/SceneEditor.h"

#include "Framework/Developers/PictureImport.h"
#include "Graphic/Quads.h"
#include "Interface/Window.h"
#include "Platform/LetterCase.h"
#include "Support/At.h"

namespace fs = std::filesystem;

namespace {

// The editor uses boxes for typing that belong to windows of the game.
enum TypedBox { Name = 8, X = 6, Y = 16, Red = 11, Green, Blue, Alpha };
// Used both to take the boxes over from the game and to draw their backgrounds, so a new box must
// be listed here too.
constexpr std::array Boxes{Name, X, Y, Red, Green, Blue, Alpha};

// For tinting a layer with one click.
constexpr std::array Palette{0xFFFFFFu, 0xC0C0C0u, 0x808080u, 0x404040u, 0x000000u, 0x803020u,
                             0xFF0000u, 0xFF8000u, 0xFFFF00u, 0x80FF00u, 0x008000u, 0x00FF80u,
                             0x00FFFFu, 0x0080FFu, 0x0000FFu, 0x000080u, 0x8000FFu, 0xFF00FFu,
                             0xFF0080u, 0xFFC0C0u, 0xFFE0A0u, 0xC0FFC0u, 0xC0E0FFu, 0xE0C0FFu};
// The 24 colours fill two rows of 12. The buttons and the drawing of the palette both use these
// values and stay aligned through them.
constexpr Point PaletteAt{50, 464};
constexpr int PaletteStep = 15, PaletteColumns = 12;

// In the order of the boxes from Red to Alpha, so part i belongs to box Red + i.
constexpr std::uint8_t Colour::*ColourParts[] = {&Colour::red, &Colour::green, &Colour::blue, &Colour::alpha};

} // namespace

// The editor's window: the tree as a list, the values of the selected place, and the buttons. It
// changes the tree directly through m_editor and keeps only the listed rows itself.
class SceneEditor::Panel final : public window {
public:
    static constexpr int Id = 990;

    explicit Panel(SceneEditor& editor)
        : window{editor.m_with.ui,
                 {.id = Id,
                  .name = "SceneEditor",
                  .at = {540, 10},
                  .size = {250, 502},
                  .titleBar = {.height = 20, .rightMargin = 20}}},
          m_editor{editor} {
        int count = 0;
        // Three buttons to a row. The fifth has count 4 and so lands in column 1 of row 1, at (88,
        // 432). DrawContent paints the backgrounds with the same formula and a fixed number of
        // five, so both must change together.
        const auto button = [&](const char* label, ButtonAction does) {
            const Point at{10 + 78 * (count % 3), 400 + 32 * (count / 3)};
            Buttons({{label, at, Area(74, 28), std::move(does)}});
            Texts({{label, at + Point{37, 8}, Align::Centre}});
            ++count;
        };
        button("Add Scene", [this] { m_editor.m_tree.AddScene(); });
        // The number is a depth in the tree: 1 is a scene, 2 a group and 3 a layer.
        button("Del Scene", [this] { DeleteSelected(1); });
        button("Del Layer", [this] { DeleteSelected(3); });
        button("Save", [this] { m_editor.Save(); });
        button("Close", [this] { m_editor.Close(); });

        Texts({{"$6Scene Info", TopMiddle(0, 6), Align::Centre},
               {[this] { return SizeText(); }, {10, 345}},
               {"Name", {10, 300}},
               {"X", {10, 322}},
               {"Y", {120, 322}},
               {"RGBA", {10, 368}},
               {"Color", {10, 470}}});
        // The button's number is also the index of its colour in Palette.
        Buttons({{"Color%d",
                  PaletteAt,
                  Area(PaletteStep, PaletteStep),
                  [this](int number) { Tint(At(Palette, number)); },
                  {.count = Palette.size(), .step = {PaletteStep, PaletteStep}, .columns = PaletteColumns}}});
        Scroll(m_scroll, {{"Up", "Down", "Thumb"}, {230, 28}, {230, 274}});
        List({.scroll = m_scroll,
              .at = {8, 28},
              .step = Step,
              .columns = {{[this](int row) { return RowText(row); }, {0, 1}}},
              .row = {218, Step},
              .chosen = [this](int row) { return At(m_rows, row) == m_editor.m_selected; }});
        // The layer is looked up when something is typed, not when the box is made, because the
        // selection changes in between. With no layer selected, the typed number goes nowhere.
        const auto number = [this](int box, Rect area, std::function<void(SceneLayer&, int)> take) {
            Edits({{.slot = box, .area = area, .onChange = [this, take](EditBox& typed) {
                        if (auto* layer = m_editor.m_tree.LayerAt(m_editor.m_selected))
                            take(*layer, std::atoi(typed.text().c_str()));
                    }}});
        };
        Edits({{.slot = Name, .area = Rect::at({50, 300}, {180, 14}), .onChange = [this](EditBox& typed) {
                    const auto& place = m_editor.m_selected;
                    // The root has no name. An emptied box leaves the old name in place until
                    // something new is typed.
                    if (place.depth() > 0 && !typed.empty()) m_editor.m_tree.NameOf(place) = typed.text();
                }}});
        number(X, Rect::at({30, 322}, {60, 14}),
               [](SceneLayer& layer, int to) { layer.picture.offset.x = to; });
        number(Y, Rect::at({140, 322}, {60, 14}),
               [](SceneLayer& layer, int to) { layer.picture.offset.y = to; });
        for (int i = 0; i < 4; ++i)
            number(Red + i, Rect::at({50 + 45 * i, 368}, {36, 14}), [i](SceneLayer& layer, int to) {
                // Limits the number before it is narrowed to a byte: 300 becomes 255, where the
                // cast alone would give 44.
                layer.colour.*ColourParts[i] = static_cast<std::uint8_t>(std::clamp(to, 0, 255));
            });
    }

    // Fills the boxes with the selected layer's values.
    void Fill() {
        // A scene or group has a name but no picture, so its number boxes are emptied. For the
        // root the name is empty too.
        auto& edits = ui().edits;
        const auto* layer = m_editor.m_tree.LayerAt(m_editor.m_selected);
        edits[Name].SetText(m_editor.m_selected.depth() > 0 ? m_editor.m_tree.NameOf(m_editor.m_selected)
                                                            : "");
        edits[X].SetText(layer ? std::to_string(layer->picture.offset.x) : "");
        edits[Y].SetText(layer ? std::to_string(layer->picture.offset.y) : "");
        for (int i = 0; i < 4; ++i)
            edits[Red + i].SetText(layer ? std::to_string(layer->colour.*ColourParts[i]) : "");
    }
    std::optional<SceneNode> PlaceAt(Point at) const {
        // With the panel's top at 10, a point at y 75 gives (75 - 10 - 28) / 16 = 2. If the list
        // is scrolled by 5, that is row 7.
        const int row = (at.y - area().top - 28) / Step + m_scroll.first;
        // The upper limit has to be tested apart from the row: division rounds toward zero, so a
        // point just above the list would also give row 0.
        const bool inside = at.x < area().left + 226 && at.y >= area().top + 28 && at.y < area().top + 288;
        if (!inside || row >= static_cast<int>(m_rows.size())) return {};
        return At(m_rows, row);
    }
    // Whether the point is on the check mark in front of the name.
    bool IsTick(const SceneNode& place, Point at) const {
        // The mark moves right with the indent. At depth 2 it ends 14 + 24 + 14 = 52 pixels from
        // the panel's left edge. The root has no mark.
        return place.depth() > 0 && at.x < area().left + 14 + Indent * place.depth() + 14;
    }

protected:
    void DrawContent(const Canvas& canvas) override {
        // The rows are read again at each drawing. PlaceAt and RowText thus work on the rows last
        // drawn, even if the tree has changed since.
        m_rows = m_editor.m_tree.All();
        m_scroll.SetCount(static_cast<int>(m_rows.size()));
        canvas.Fill({0, 0, area().width(), area().height()}, Argb(0xE0202830));
        for (int i = 0; i < 5; ++i)
            canvas.Fill(Rect::at({10 + 78 * (i % 3), 400 + 32 * (i / 3)}, {74, 28}), Argb(0xFF405060));
        // Each field is one pixel smaller than the step, which leaves a gap between the colours.
        for (int i = 0; i < static_cast<int>(Palette.size()); ++i)
            canvas.Fill(Rect::at(PaletteAt + Point{PaletteStep * (i % PaletteColumns),
                                                   PaletteStep * (i / PaletteColumns)},
                                 {PaletteStep - 1, PaletteStep - 1}),
                        Argb(0xFF000000 | At(Palette, i)));
        for (const auto box : Boxes) {
            // The boxes know their place on the screen, but this canvas begins at the panel's
            // corner.
            const Rect at = ui().edits[box].area() + Point{-area().left, -area().top};
            canvas.Fill({at.left - 2, at.top - 2, at.right + 2, at.bottom + 2}, Argb(0xFF101418));
        }
    }

private:
    static constexpr int Step = 16, Indent = 12;

    std::string RowText(int row) {
        const auto& place = At(m_rows, row);
        if (place.depth() == 0) return "Root";
        const std::string indent(static_cast<std::size_t>(place.depth()) * 2, ' ');
        return indent + (m_editor.m_tree.ShownOf(place) ? "[x] " : "[  ] ") + m_editor.m_tree.NameOf(place);
    }
    std::string SizeText() const {
        const auto* layer = m_editor.m_tree.LayerAt(m_editor.m_selected);
        return layer ? Sprintf("%d x %d", layer->picture.size.width, layer->picture.size.height) : "";
    }
    void Tint(std::uint32_t colour) {
        auto* layer = m_editor.m_tree.LayerAt(m_editor.m_selected);
        if (!layer) return;
        // A click changes the colour but keeps the layer's opacity: 0x80 with 0xFF8000 gives
        // 0x80FF8000. Fill then brings the boxes up to date.
        layer->colour = Argb(std::uint32_t{layer->colour.alpha} << 24 | colour);
        Fill();
    }
    void DeleteSelected(int depth) {
        if (m_editor.m_selected.depth() == 0) return m_editor.Say("No Items in TreeView", "Error");
        // "Del Layer" does nothing on a scene, nor "Del Scene" on a layer.
        if (m_editor.m_selected.depth() != depth) return;
        m_editor.m_tree.Delete(m_editor.m_selected);
        // The selected place is gone from the tree, so the selection goes back to the root.
        m_editor.Select({});
    }

    SceneEditor& m_editor;
    ScrollModel m_scroll{.visible = 16, .count = 1};
    // Begins with the root alone, matching the scroll count of 1 until the first drawing.
    std::vector<SceneNode> m_rows{{}};
};

SceneEditor::SceneEditor(const Services& services) : m_with{services} {
    // Without these hooks F8 never reaches the editor.
    if (!services.inHouse) return;
    auto& places = services.places;
    m_hooks = {
        places.frontKeys.Add(FrontKeyPlace::SceneEditor, [this](const KeyEvent& key) { return OnKey(key); }),
        places.frontMouse.Add(FrontMousePlace::SceneEditor,
                              [this](const MouseInput& mouse) { return OnMouse(mouse); }),
    };
}

void SceneEditor::ToggleEditor() {
    auto& windows = m_with.ui.windows;
    if (open()) {
        // Dropping the two hooks ends the drawing and gives the typing boxes back to the game.
        m_drawing.reset();
        m_held.reset();
        windows.ShowWindow(0, Panel::Id);
        return;
    }
    // The panel is made at the first opening and kept for later ones.
    if (!m_panel) windows.AddWindow(m_panel = std::make_shared<Panel>(*this));
    windows.ShowWindow(1, Panel::Id);
    m_drawing =
        m_with.places.draw.Add(DrawPlace::SceneEditor, [this](const RenderTarget& screen) { Draw(screen); });
    m_held = m_with.ui.held.Edits({Boxes.begin(), Boxes.end()});
    // Must come last, since Select fills the panel and so needs it to exist.
    Select({});
}

void SceneEditor::Draw(const RenderTarget& screen) {
    auto& draw = m_with.places.draw;
    // White covers the login screen, so the windows and the pointer are drawn again at the end,
    // above the layers.
    draw_solid_quad(screen, {0, 0, 800, 600}, White);
    for (const auto& place : m_tree.Shown()) {
        const auto& [name, picture, colour, shown] = *m_tree.LayerAt(place);
        draw_texture_quad(screen, Box::at(picture.offset, picture.size), picture, {.colour = colour});
        const Rect area = Rect::at(picture.offset, picture.size);
        // Only collected here and drawn after the loop, so that no later layer covers the outline.
        if (place == m_selected) m_outlines.AddRect(area, Argb(0xFFFF0000));
    }
    m_outlines.FlushLines(screen);
    draw.Run(Stretch{DrawPlace::Windows, DrawPlace::PopupWindows}, screen);
    draw.Run(DrawPlace::Pointer, screen);
}

bool SceneEditor::OnKey(const KeyEvent& key) {
    if (!key.pressed) return false;
    // Stands before the test for open() so that the same key opens and closes. The editor can be
    // switched only on the login screen.
    if (key.key == Key::F8 && m_with.state.ScreenState == Screen::Login && !key.repeated) ToggleEditor();
    if (!open()) return false;
    // While someone types, Delete and the arrows belong to the box and must not change the scene.
    if (m_with.ui.edits.focused()) return true;
    if (key.key == Key::Delete) Delete(m_selected);
    // One pixel for each key event. Repeats count here, so a held arrow keeps moving the layer.
    constexpr std::pair<Key, Point> ways[] = {
        {Key::Left, {-1, 0}}, {Key::Right, {1, 0}}, {Key::Up, {0, -1}}, {Key::Down, {0, 1}}};
    for (const auto& [way, step] : ways)
        if (auto* layer = m_tree.LayerAt(m_selected); layer && key.key == way) {
            layer->picture.offset = layer->picture.offset + step;
            m_panel->Fill();
        }
    return true;
}

// Keeps the mouse from the login screen below.
bool SceneEditor::OnMouse(const MouseInput& mouse) {
    using enum MouseInput::Kind;
    if (!open()) return false;
    auto& windows = m_with.ui.windows;
    if (mouse.kind == Press) {
        if (windows.DispatchEditClick(mouse.at)) return true;
        // Now keys go to the scene again, and no longer to a box.
        auto& edits = m_with.ui.edits;
        // The box is disabled and enabled again: the first makes it give up the keys, the second
        // leaves it ready for the next click.
        if (const auto* box = edits.focused())
            for (const auto state : {EditState::Disabled, EditState::Active})
                edits.set_edit_state(box->slot(), state);
    }
    auto* layer = m_tree.LayerAt(m_selected);
    // Comes before the panel's handling, so a layer being dragged keeps following the mouse across
    // the panel. m_grip is where the layer was gripped, relative to its corner. Pressed at (120,
    // 90) on a layer at (100, 80) it is (20, 10), and a move to (150, 95) puts the layer at (130,
    // 85).
    if (m_grip && layer) {
        layer->picture.offset = mouse.at - *m_grip;
        m_panel->Fill();
        if (mouse.kind == Release) m_grip.reset();
        return true;
    }
    const auto place = m_panel->PlaceAt(mouse.at);
    if (mouse.kind == Wheel) return windows.DispatchWheel(mouse.steps, mouse.at), true;
    // A row released over another row is moved there. After a move the old place may name
    // something else, so the root is selected.
    if (mouse.kind == Release && m_taken) {
        if (place && *place != *m_taken && m_tree.Move(*m_taken, *place)) Select({});
        m_taken.reset();
    }
    if (mouse.kind == Press && place) {
        // A click on the mark shows or hides the place and also selects it, as a click elsewhere
        // in the row does.
        if (m_panel->IsTick(*place, mouse.at)) m_tree.ShownOf(*place) ^= true;
        Select(*place);
        m_taken = place;
    }
    // Moves and releases go to the panel wherever they happen, so that its buttons and scroll bar
    // notice a release outside. Only a press beside the panel goes on to the scene.
    if (mouse.kind != Press || m_panel->HitTest(mouse.at)) {
        // The panel gets the mouse like any window in the game.
        auto& routing = m_with.ui.routing;
        if (mouse.kind == Move) routing.button_mouse_move(mouse.at);
        if (mouse.kind == Press) windows.DispatchMouse({mouse.at, MouseButton::Left});
        if (mouse.kind == Release) routing.button_mouse_up(mouse.at);
        return true;
    }

    const auto shown = m_tree.Shown();
    // Searches from the end because later layers are drawn over earlier ones, so the one seen on
    // top is found first.
    const auto top = std::find_if(shown.rbegin(), shown.rend(), [&](const SceneNode& one) {
        return m_tree.LayerAt(one)->area().contains(mouse.at);
    });
    if (top != shown.rend()) {
        Select(*top);
        m_grip = mouse.at - m_tree.LayerAt(*top)->picture.offset;
    }
    return true;
}

// Needs the panel, which ToggleEditor makes at the first opening.
void SceneEditor::Select(const SceneNode& place) {
    m_selected = place;
    m_panel->Fill();
}

void SceneEditor::Delete(const SceneNode& place) {
    // The root can't be deleted, and the question isn't asked for it. The panel's delete buttons
    // don't come through here and don't ask.
    if (place.depth() == 0 || !Ask("하위 노드도 제거 됩니다.\n삭제하시겠습니까?")) return;
    m_tree.Delete(place);
    Select({});
}

// Returns false only while closed, which leaves the file to the caller. When open it also returns
// true for files it can't use, after saying so.
bool SceneEditor::TakeFile(const std::string& path) {
    if (!open()) return false;
    const fs::path file{path};
    if (LowerCase(file.extension().string()) == ".dat")
        LoadScene(file);
    else if (IsImportable(file))
        Import(file);
    else
        Say(path + " 지원하지 않는 파일 입니다.");
    return true;
}

void SceneEditor::Import(const fs::path& file) {
    auto picture = ImportPicture(file);
    if (!picture) return Say("파일을 로드 하지 못했습니다.");
    if (m_selected.depth() == 0) return Say("추가할 위치를 먼저 선택해 주세요");
    // Only a group takes layers. The new one is named after the file.
    if (m_selected.depth() != 2) return Say("추가할 수 없는 위치입니다.");
    m_tree.AddLayer(*m_tree.GroupAt(m_selected), FromUtf8(file.stem().string()), std::move(*picture));
}

void SceneEditor::LoadScene(const fs::path& file) {
    // A file that can't be read becomes an empty one, and that has to be tested before the first
    // byte is looked at.
    const auto bytes = ReadWholeFile(file).value_or(Bytes{});
    if (bytes.empty() || bytes[0] != std::byte{'U'}) return; // not a scene
    const auto& known = m_with.files.folder;
    // Reads from the folder of the dropped file, with the text mask, log and error handling of the
    // game's own folder.
    const DataFolder folder{file.parent_path(), known.textMask(), known.log(), known.errors()};
    const auto name = FromUtf8(file.stem().string());
    const auto groups = load_scene({folder, m_with.files.depth}, FromUtf8(file.filename().string()));
    if (!groups) return Say("파일을 로드 하지 못했습니다.");
    // Added only after loading has succeeded, so a damaged file leaves no empty scene behind.
    m_tree.scenes.push_back({name});
    for (int g = 0; g < groups->count(); ++g) {
        auto& scene = m_tree.scenes.back();
        // Group 2 of "login" is named "loginLayerGroup002". Its layers all carry the file's name.
        scene.groups.push_back({Sprintf("%sLayerGroup%03d", name, g)});
        for (int i = 0; i < groups->Getimgdata(g).count(); ++i)
            m_tree.AddLayer(scene.groups.back(), name, groups->GetImgRecord(g, i));
    }
}

// Goes on after a failure, so the other scenes are still saved, and reports each one. The result
// is true only if all succeeded.
bool SceneEditor::Save() {
    const auto folder = ResolvePath(m_with.machine.gameFolder, "download");
    bool all = true;
    for (const auto& scene : m_tree.scenes) {
        const bool saved = SaveScene(scene, folder);
        Say(saved ? "저장 성공" : "저장 실패", ToUtf8(scene.name));
        all = all && saved;
    }
    return all;
}

void SceneEditor::Close() {
    // Saying no closes without saving. With no scenes, nothing is asked.
    if (!m_tree.scenes.empty() && Ask("저장 하시겠습니까?") && !Save())
        return; // what isn't saved would be lost
    m_tree.scenes.clear();
    ToggleEditor();
}

void SceneEditor::Say(const std::string& text, const std::string& caption) const {
    m_with.machine.showBox(BoxKind::Information, caption, text);
}

// Any answer other than Ok counts as no.
bool SceneEditor::Ask(const std::string& text) const {
    return m_with.machine.showBox(BoxKind::OkCancel, "알림", text) == BoxAnswer::Ok;
}
