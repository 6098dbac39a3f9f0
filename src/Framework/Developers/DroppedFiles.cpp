/*
 * Acts on files dropped on the window, through two hooks. PackPatches takes a path that ends in
 * "patch" and has PackDataFolder pack the files in it. Reload offers a file to the scene editor
 * first and then, on the developers' network with the world ready, uses it as a map or a sprite.
 * Both return true when they have taken the file.
 */
#include "Framework/Developers/DroppedFiles.h"

#include "Platform/LetterCase.h"
#include "Play/Chat/Chat.h"
#include "Support/ZipArchive.h"
#include "World/Appearance.h"

namespace fs = std::filesystem;

// The names are collected and sorted before the first archive is written, so new archives can't
// turn up in the loop and the order is the same on each run. Folders inside are passed over. A
// folder that can't be opened gives an empty list instead of an exception.
bool PackDataFolder(const fs::path& folder, const Machine& machine) {
    constexpr std::size_t shortest = 5; // shorter names have no extension
    std::error_code error;
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator{folder, error})
        if (entry.is_regular_file(error) && entry.path().filename().string().size() >= shortest &&
            entry.path().extension() != ".pack") // skip archives of an earlier run
            files.push_back(entry.path());
    std::ranges::sort(files);
    for (const auto& file : files) {
        auto archive = file;
        // replace_extension changes archive itself, so "a.zon" is packed into "a.pack" beside it.
        if (CompressFileToZip(archive.replace_extension(".pack"), file.filename().string(), file)) continue;
        machine.showBox(BoxKind::Error, "Pack Failed.", file.string());
        return false;
    }
    machine.showBox(BoxKind::Information, "Done", "Pack Complete.");
    return true;
}

DroppedFiles::DroppedFiles(const Services& services)
    : m_with{services}, m_places{services.game.places, *this} {
    m_places.Attach({
        {FileDropPlace::PatchFolder, &DroppedFiles::PackPatches},
        {FileDropPlace::DataFile, &DroppedFiles::Reload},
    });
}

bool DroppedFiles::PackPatches(const std::string& path) const {
    if (!EqualIgnoringCase(fs::path{path}.filename().string(), "patch")) return false;
    m_with.machine.showBox(BoxKind::Information, "Notice", "Data Packing Start.");
    PackDataFolder(path, m_with.machine);
    return true;
}

bool DroppedFiles::Reload(const std::string& path) {
    // The editor comes before the other checks because it works on the login screen, where no
    // world is ready yet.
    if (m_with.sceneEditor.TakeFile(path)) return true;
    if (!m_with.inHouse || !m_with.game.state.WorldReady) return false;
    const fs::path file{path};
    if (file.extension() == ".zon") m_with.landscape.ChangeZone(m_with.game.world.zones.number(), true);
    if (file.extension() == ".npc") WearSprite(file);
    return true;
}

// "wolf_0012.npc" and "wolf_0012.attack.npc" belong to NPC 12.
void DroppedFiles::WearSprite(const fs::path& file) {
    auto& world = m_with.game.world;
    const auto name = file.stem().string();
    // Reads at most four characters after the last underscore: "wolf_0012.attack" gives "0012" and
    // so 12. Without an underscore, npos + 1 wraps to 0 and the name's first four characters are
    // read.
    const auto number = static_cast<std::uint32_t>(std::atoi(name.substr(name.rfind('_') + 1, 4).c_str()));
    const auto& known = world.files.folder;
    const DataFolder place{file.parent_path(), known.textMask(), known.log(), known.errors()};
    const auto loaded =
        load_object({place, world.files.depth}, file.filename().string(), static_cast<int>(number));
    if (!loaded || !ShowsSomething(*loaded))
        return world.notices.add_notice_line(FromUtf8("로드 실패"), NoticeColour::Red);

    auto look = AppearanceOf(number, world.sprites, world.data.npcs);
    const bool attacks = name.find(".attack") != name.npos;
    // A file of attacks holds no body, so the body comes from the NPC's known look, and without
    // one there is nothing to wear. A body file keeps the attacks that are already known.
    const auto base = attacks ? look.sprite : loaded;
    if (!base) return world.notices.add_notice_line("error : not find npc Image!!!", NoticeColour::Blue);
    // The attack is set in a copy, so the sprite set that base points to stays as it was.
    const auto whole = std::make_shared<SpriteSet>(*base);
    whole->attack = attacks ? loaded : look.sprite ? look.sprite->attack : nullptr;
    look.sprite = whole;
    look.pos = number;
    look.monster = true; // for its voice
    Wear(world.hero(), std::move(look));
}
