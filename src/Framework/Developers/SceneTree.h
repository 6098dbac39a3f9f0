#pragma once
// Loading screens while they are put together: a scene has groups of layers, and each layer is a picture.

#include "Data/Images.h"
#include "Platform/Colour.h"

#include <filesystem>

struct SceneLayer {
    std::string name;
    ImgRecord picture;     // with its place on the screen
    Colour colour = White; // lies over it in the preview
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

// Something in the tree, from the outside in. What isn't given is meant as a whole.
struct SceneNode {
    int scene = -1, group = -1, layer = -1;

    int depth() const { return scene < 0 ? 0 : group < 0 ? 1 : layer < 0 ? 2 : 3; }
    friend bool operator==(const SceneNode&, const SceneNode&) = default;
};

class SceneTree {
public:
    std::vector<Scene> scenes;

    std::vector<SceneNode> All() const; // from the top down, the root first
    std::string& NameOf(const SceneNode& place);
    bool& ShownOf(const SceneNode& place);
    SceneLayer* LayerAt(const SceneNode& place); // nothing for anything else
    SceneGroup* GroupAt(const SceneNode& place);

    void AddScene();
    void AddLayer(SceneGroup& group, std::string_view name, ImgRecord picture);
    void Delete(const SceneNode& place);
    // Under another one of the kind that may hold it; the others stay. False when that isn't possible.
    bool Move(const SceneNode& what, const SceneNode& under);

    // Those that are seen, from the back to the front.
    std::vector<SceneNode> Shown();
};

// A file beside those that were saved before; nothing is replaced. False when there is no room for another.
bool SaveScene(const Scene& scene, const std::filesystem::path& folder);
