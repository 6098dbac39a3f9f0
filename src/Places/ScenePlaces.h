#pragma once
// What features draw in the world, from back to front: first what belongs to a single character, one
// character after the other, then what lies over all characters.
//
//     m_hook = places.character.Add(CharacterPlace::Emblem, [this](auto& view, const DrawObject& who) {
//         if (auto* emblem = m_emblems.Find(*who.character)) Draw(view, who.character->screen(), *emblem);
//     });

#include "Graphic/RenderTarget.h"
#include "Places/PlaceList.h"

struct DrawObject; // declared in World: a character, its picture, and where that is drawn

enum class CharacterPlace {
    // Under the character.
    Cards,
    Overlays,
    // Over the character. A character who stands further in front hides it.
    Attachments,
    HeroCards,
    Emblem,
    EventMarks,
    BattleMarks,
    DungeonMark,
    // Over all characters, once the whole world has been drawn.
    Balloon,
    HeadMarks,
    Name,
    Count
};
using CharacterPlaces = PlaceList<CharacterPlace, void(const RenderTarget&, const DrawObject&)>;
namespace CharacterStretch {
constexpr Stretch Under{CharacterPlace::Cards, CharacterPlace::Overlays};
constexpr Stretch Over{CharacterPlace::Attachments, CharacterPlace::DungeonMark};
constexpr Stretch OverAll{CharacterPlace::Balloon, CharacterPlace::Name};
} // namespace CharacterStretch
static_assert(HoldAll({CharacterStretch::Under, CharacterStretch::Over, CharacterStretch::OverAll}));

enum class ScenePlace {
    TreasureChest,
    Effects,
    // Over the portals.
    Siege,
    // Over the hero where he shines through what hides him.
    EffectsOverHero,
    FallingParticles,
    LastEffects,
    // Over the character under the pointer.
    BossGauge,
    HunterClub,
    Count
};
using ScenePlaces = PlaceList<ScenePlace, void(const RenderTarget&)>;
namespace SceneStretch {
constexpr Stretch UnderPortals{ScenePlace::TreasureChest, ScenePlace::Effects};
constexpr Stretch OverHero{ScenePlace::EffectsOverHero, ScenePlace::LastEffects};
constexpr Stretch OverPointed{ScenePlace::BossGauge, ScenePlace::HunterClub};
} // namespace SceneStretch
static_assert(HoldAll<ScenePlace>({SceneStretch::UnderPortals, SceneStretch::OverHero,
                                   SceneStretch::OverPointed, ScenePlace::Siege}));
