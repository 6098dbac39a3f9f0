/*
 * Reads the shared tables and pictures in two ways. LoadFirst reads its four picture sets at once,
 * whereas the constructor merely hangs work at loading places, to be done when the loading steps
 * reach them. Some of that work uses what an earlier place has filled in, so it depends on the
 * order of the table in LoadingSteps.cpp.
 */
#include "Framework/GameFiles.h"

#include "Interface/Tables/SharedImages.h"
#include "Network/MarkedTexts.h"

// sprites is built from the parameter and not from m_source, because it is declared earlier in the
// class and so initialised first. The hooks capture this, so the object has to stay where it is
// while they can still run.
GameFiles::GameFiles(const ImageSource& source, CImageBox& images, const Settings& settings,
                     LoadingPlaces& loading)
    : sprites{source, static_cast<std::uint32_t>(settings.CostumeOffset)}, m_source{source},
      m_images(images) {
    // The loader is copied into the hook, since it runs long after this constructor has returned.
    // The folder is looked up at that time from m_source, the object's own member, not from the
    // parameter.
    const auto at = [&](LoadingPlace place, auto load) {
        m_hooks.push_back(loading.Add(place, [this, load] { load(m_source.folder); }));
    };
    using enum LoadingPlace;
    // clang-format off
    at(Messages8,                  [this](auto& folder) { messages8.LoadFile(folder, "data\\ext\\misc_08.dat"); });
    at(LoadingPlace::Profile,      [this](auto& folder) { data.profile.Load_Profile(folder); });
    at(ArmorJewels,                [this](auto& folder) { data.jewels.Load(folder); });
    at(BossTargets,                [this](auto& folder) { data.bossTargets.Load(folder); });
    at(LoadingPlace::NpcProfile,   [this](auto& folder) { data.npcs.Load_Profile_NPC(folder); });
    at(SkillData,                  [this](auto& folder) { data.skillData.Load(folder); });
    // Needs skillData to be filled, so the SkillData place has to come before this one.
    at(LoadingPlace::SkillProfile, [this](auto& folder) { data.skills.Load_Profile_Skill(folder, data.skillData); });
    at(LoadingPlace::ZoneProfile,  [this](auto& folder) { data.zones.Load_Profile_Zone(folder); });
    at(Fames,                      [this](auto& folder) { data.fames.Load(folder); });
    at(Avatars,                    [this](auto& folder) { data.avatars.Load_AvatarData_File(folder); });
    // The count comes from the avatar table that the hook above reads at the same place.
    at(Avatars,                    [this](auto&)        { sprites.SetAvatarCount(data.avatars.count); });
    at(Avatars,                    [this](auto&)        { sprites.LoadCommonLooks(); });
    at(ItemNames,                  [this](auto& folder) { data.items.LoadItemNameTable(folder); });
    at(Quests,                     [this](auto& folder) { data.quests.LoadQuestUITable(folder); });
    at(ItemFiles,                  [this](auto& folder) { data.itemImages.Load_ItemDataFile(folder); });
    at(WordFilter,                 [this](auto& folder) { data.words.Load(folder); });
    // Works from itemImages, which the ItemFiles place fills; the table reaches that in step 7 and
    // this in step 13.
    at(ItemIcons,                  [this](auto&)        { data.itemPictures.icons = create_item(m_source, data.itemImages); });
    at(ButtonSets,                 [this](auto&)        { LoadSharedImages(m_images); });
    at(GameInterface,              [this](auto&)        { m_images.Load("misc_03", ImageFile::List, "data\\ext\\misc_03.dat"); });
    at(GameInterface,              [this](auto&)        { m_images.Load("item_rm", ImageFile::List, "data\\ext\\item_rm.dat"); });
    // Files without a loading step of their own are read together with the interface.
    at(GameInterface,              [this](auto& folder) { data.hugeMobs.LoadHugeMobTable(folder); });
    at(GameInterface,              [this](auto& folder) { data.zoneData.LoadZoneDataTable(folder); });
    at(GameInterface,              [this](auto& folder) { data.etcConfig.Load(folder); });
    at(GameInterface,              [this](auto& folder) { data.messages.Load(folder); });
    at(GameInterface,              [this](auto& folder) { data.providence.Load(folder); });
    // clang-format on
    at(LoadingPlace::MarkedTexts, [this, marked = ::MarkedTexts{settings.MessageKey}](auto&) {
        // Replaces the texts in place, so the skills must have been loaded by then: they are read
        // in step 4, and this runs in step 18. The decoder was made from the settings when the
        // hook was added.
        for (SkillInfo& skill : data.skills.infos) {
            skill.name = marked.DecodeMarkedText(skill.name);
            skill.text = marked.DecodeMarkedText(skill.text);
        }
    });
    at(WorldEntryScreen, [this](auto&) {
        // When the picture can't be loaded, worldEntryScreen keeps its value and loading goes on.
        if (auto screen = load_interface(m_source, "data\\inter\\new_loading_img.dat"))
            worldEntryScreen = std::move(*screen);
    });
}

void GameFiles::LoadFirst() {
    // A file that can't be loaded leaves an empty set instead of stopping the start; the same
    // holds for the other three.
    textures = load_data(m_source, "data\\ext\\texture.dat").value_or(ImgProcess{});
    particles = load_data(m_source, "data\\ext\\particle_sprite.dat").value_or(ImgProcess{});
    data.itemPictures.types = load_itemdata(m_source).value_or(ImgProcess{});
    data.itemPictures.drops = load_data(m_source, "data\\ext\\ItemDrop.dat").value_or(ImgProcess{});
}
