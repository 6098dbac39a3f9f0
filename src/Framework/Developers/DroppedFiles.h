#pragma once
// What happens to files that developers drop on the window: a folder of patches is packed, a map is read again
// around the hero, and a beast's sprite is what he looks like.

#include "Framework/Developers/SceneEditor.h"
#include "Play/GameTools.h"
#include "World/Landscape.h"

class DroppedFiles {
public:
    struct Services {
        const GameTools& game;
        Landscape& landscape;
        SceneEditor& sceneEditor; // takes them all while it is open
        const Machine& machine;
        bool inHouse;
    };
    explicit DroppedFiles(const Services& services);

private:
    bool PackPatches(const std::string& path) const;
    bool Reload(const std::string& path);
    void WearSprite(const std::filesystem::path& file);

    const Services m_with;
    PlaceHooks<DroppedFiles> m_places;
};

// Each file of the folder becomes an archive beside it. False from the first that can't be packed.
bool PackDataFolder(const std::filesystem::path& folder, const Machine& machine);
