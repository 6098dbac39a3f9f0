#pragma once
// An editor for loading screens, which developers open with F8 on the login screen. They drop pictures on the
// window, arrange them with the mouse, and save them in the game's own format.

#include "Framework/Developers/SceneTree.h"
#include "Framework/Machine.h"
#include "Graphic/CRenderer.h"
#include "Interface/Ui.h"
#include "Places/ClientState.h"
#include "Places/Places.h"

class SceneEditor {
public:
    struct Services {
        Places& places;
        Ui& ui;
        const ClientState& state;
        const Machine& machine;
        ImageSource files;
        bool inHouse;
    };
    explicit SceneEditor(const Services& services);
    SceneEditor(const SceneEditor&) = delete;

    void ToggleEditor();
    bool open() const { return m_drawing != nullptr; }
    bool TakeFile(const std::string& path); // false while the editor is closed

private:
    class Panel; // the panel beside the picture

    bool OnKey(const KeyEvent& key);
    bool OnMouse(const MouseInput& mouse);
    void Draw(const RenderTarget& screen);

    void Select(const SceneNode& place);
    void Delete(const SceneNode& place); // asks for confirmation first
    void Import(const std::filesystem::path& file);
    void LoadScene(const std::filesystem::path& file);
    bool Save(); // false when a scene couldn't be saved
    void Close();

    void Say(const std::string& text, const std::string& caption = "알림") const;
    bool Ask(const std::string& text) const;

    const Services m_with;
    SceneTree m_tree;
    SceneNode m_selected;
    std::optional<Point> m_grip;      // where the mouse holds the selected layer
    std::optional<SceneNode> m_taken; // the entry that is being dragged in the list
    Hook m_held;                      // keeps what is typed from the login screen below
    std::shared_ptr<Panel> m_panel;
    CRenderer m_outlines;
    Hook m_drawing; // while the editor is open, nothing else is drawn
    std::vector<Hook> m_hooks;
};
