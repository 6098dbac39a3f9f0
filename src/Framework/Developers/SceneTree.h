#pragma once
// A loading screen in the editor. A scene consists of groups of layers, and each layer is a picture.

#include "Data/Images.h"
#include "Platform/Colour.h"

#include <filesystem>

struct SceneLayer {
    std::string name;
    ImgRecord picture;     // with its position on the screen
    Colour colour = White; // a tint for the preview
    bool shown = true;

    Rect area() const { return Rect::at(picture.offset, picture.size); }
};
struct SceneGroup {
    std::string name;
    std::vector<SceneLayer> layers = {};
    bool shown = true;
};
struct Scene {
    std::string name;
    std::vector<SceneGroup> groups = {};
    bool shown = true;
};

// Identifies a scene, a group or a layer. Indexes that are missing mean the whole group or scene.
struct SceneNode {
    int scene = -1, group = -1, layer = -1;

    int depth() const { return scene < 0 ? 0 : group < 0 ? 1 : layer < 0 ? 2 : 3; }
    friend bool operator==(const SceneNode&, const SceneNode&) = default;
};

class SceneTree {
public:
    std::vector<Scene> scenes;

    std::vector<SceneNode> All() const; // from top to bottom, beginning with the root
    std::string& NameOf(const SceneNode& place);
    bool& ShownOf(const SceneNode& place);
    SceneLayer* LayerAt(const SceneNode& place); // null when it isn't a layer
    SceneGroup* GroupAt(const SceneNode& place);

    void AddScene();
    void AddLayer(SceneGroup& group, std::string_view name, ImgRecord picture);
    void Delete(const SceneNode& place);
    // Moves an entry into another one. False when that one can't contain it.
    bool Move(const SceneNode& what, const SceneNode& under);

    // The visible layers, from back to front.
    std::vector<SceneNode> Shown();
};

// Saves to a new file; existing files are never replaced. False when no file name is free.
bool SaveScene(const Scene& scene, const std::filesystem::path& folder);
