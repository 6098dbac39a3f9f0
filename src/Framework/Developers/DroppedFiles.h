#pragma once
// Developers can drop files on the window. A folder of patches is packed. A map of any zone makes the client read
// the hero's zone again. A beast's sprite becomes the hero's look.

#include "Framework/Developers/SceneEditor.h"
#include "Play/GameTools.h"
#include "World/Landscape.h"

class DroppedFiles {
public:
    struct Services {
        const GameTools& game;
        Landscape& landscape;
        SceneEditor& sceneEditor; // gets all files while it is open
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

// Packs each file in the folder into an archive beside it. Stops and returns false when one can't be packed.
bool PackDataFolder(const std::filesystem::path& folder, const Machine& machine);
