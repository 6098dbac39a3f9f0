/*
 * Holds the editor's scenes as nested vectors and turns a SceneNode, three indexes, into the
 * element it stands for. GroupAt finds the scene first and LayerAt builds on GroupAt; naming,
 * hiding, deleting and moving rest on these two. A node is a mere position: after Delete or Move
 * the siblings behind the entry shift down, so a node taken earlier may stand for something else.
 * SaveScene works apart from the tree and writes one scene to a file.
 */
#include "Framework/Developers/SceneTree.h"

#include "Data/SceneFile.h"
#include "Support/At.h"

namespace fs = std::filesystem;

namespace {

template <typename T>
void EraseAt(std::vector<T>& all, int index) {
    if (FindAt(all, index)) all.erase(all.begin() + index);
}
// Moves an element to the end of another list.
template <typename T>
void Transfer(std::vector<T>& from, int index, std::vector<T>& to) {
    // The element is taken out before the erase, which shifts the indexes, and appended last. This
    // also works when both lists are the same one: moving index 0 of A, B, C gives B, C, A.
    auto moved = std::move(At(from, index));
    EraseAt(from, index);
    to.push_back(std::move(moved));
}

} // namespace

std::vector<SceneNode> SceneTree::All() const {
    // The list starts with one default node, the root. A scene with two groups and one layer in
    // the first yields root, {0}, {0, 0}, {0, 0, 0}, {0, 1}.
    std::vector<SceneNode> places{{}};
    for (int s = 0; s < static_cast<int>(scenes.size()); ++s) {
        places.push_back({s});
        const auto& groups = At(scenes, s).groups;
        for (int g = 0; g < static_cast<int>(groups.size()); ++g) {
            places.push_back({s, g});
            const auto count = static_cast<int>(At(groups, g).layers.size());
            for (int l = 0; l < count; ++l) places.push_back({s, g, l});
        }
    }
    return places;
}

SceneGroup* SceneTree::GroupAt(const SceneNode& place) {
    auto* scene = FindAt(scenes, place.scene);
    return scene ? FindAt(scene->groups, place.group) : nullptr;
}

SceneLayer* SceneTree::LayerAt(const SceneNode& place) {
    auto* group = GroupAt(place);
    return group ? FindAt(group->layers, place.layer) : nullptr;
}

std::string& SceneTree::NameOf(const SceneNode& place) {
    // Tries the deepest level first, because a layer's node also leads to its group and scene. The
    // root has no name, so callers such as AddLayer check the depth beforehand.
    if (auto* layer = LayerAt(place)) return layer->name;
    if (auto* group = GroupAt(place)) return group->name;
    return At(scenes, place.scene).name;
}

bool& SceneTree::ShownOf(const SceneNode& place) {
    if (auto* layer = LayerAt(place)) return layer->shown;
    if (auto* group = GroupAt(place)) return group->shown;
    return At(scenes, place.scene).shown;
}

void SceneTree::AddScene() { scenes.push_back({"newScene", {{"Background"}, {"UI"}}}); }

void SceneTree::AddLayer(SceneGroup& group, std::string_view name, ImgRecord picture) {
    int same = 0;
    // Counts the scenes, groups and layers whose name contains the new one. With "tree" and "tree
    // (1)" present, another "tree" becomes "tree (2)".
    for (const auto& place : All())
        if (place.depth() > 0 && NameOf(place).find(name) != std::string::npos) ++same;
    group.layers.push_back(
        {same > 0 ? Sprintf("%s (%d)", name, same) : std::string{name}, std::move(picture)});
}

void SceneTree::Delete(const SceneNode& place) {
    if (LayerAt(place))
        EraseAt(GroupAt(place)->layers, place.layer);
    else if (GroupAt(place))
        EraseAt(At(scenes, place.scene).groups, place.group);
    else
        EraseAt(scenes, place.scene);
}

bool SceneTree::Move(const SceneNode& what, const SceneNode& under) {
    // The target must be exactly one level higher and not the root: a layer (3) goes into a group
    // (2), a group into a scene (1), and a scene can't be moved.
    if (under.depth() == 0 || under.depth() != what.depth() - 1) return false;
    if (LayerAt(what)) {
        Transfer(GroupAt(what)->layers, what.layer, GroupAt(under)->layers);
        return true;
    }
    Transfer(At(scenes, what.scene).groups, what.group, At(scenes, under.scene).groups);
    return true;
}

std::vector<SceneNode> SceneTree::Shown() {
    // A layer counts as visible when its own flag and those of its group and scene are all set.
    // Hiding a group thus leaves the flags of its layers as they were.
    std::vector<SceneNode> shown;
    for (const auto& place : All())
        if (place.depth() == 3 && ShownOf({place.scene}) && ShownOf({place.scene, place.group}) &&
            ShownOf(place))
            shown.push_back(place);
    return shown;
}

bool SaveScene(const Scene& scene, const fs::path& folder) {
    const auto label = ToUtf8(scene.name);
    if (!StaysInside(label)) return false;
    auto file = folder / (label + ".dati");
    // The second name is the last attempt: with "intro.dati" and "intro(1).dati" both present,
    // nothing is written.
    if (std::error_code error; fs::exists(file, error)) file = folder / (label + "(1).dati");
    if (std::error_code error; fs::exists(file, error)) return false;

    auto out = SceneHeader(scene.groups.size());
    for (std::size_t i = 0; i < scene.groups.size(); ++i) {
        const auto& layers = scene.groups[i].layers;
        out.u32(i).u32(layers.size());
        // Hidden layers are saved too. Neither the tint nor the shown flag goes into the file, and
        // groups are written by number, without their names.
        for (const auto& [name, picture, colour, shown] : layers) {
            const auto [width, height] = picture.size;
            std::span<const std::uint32_t> pixels; // an empty layer has none
            if (picture.pixels)
                pixels = {picture.pixels->pixels<std::uint32_t>(),
                          static_cast<std::size_t>(width) * static_cast<std::size_t>(height)};
            AppendSceneLayer(out, name, picture.size, picture.offset, std::as_bytes(pixels));
        }
    }
    return WriteWholeFile(file, out.data());
}
