#pragma once
// What else is drawn of the world, from the back to the front. First everybody who stands there with what
// belongs to him, one after the other; then what lies over all of them.
//
//     m_hook = places.character.Add(CharacterPlace::Emblem, [this](auto& view, const DrawObject& who) {
//         if (auto* emblem = m_emblems.Find(*who.character)) Draw(view, who.character->screen(), *emblem);
//     });

#include "Graphic/RenderTarget.h"
#include "Places/PlaceList.h"

struct DrawObject; // of World: who it is, his picture, and where it is drawn

enum class CharacterPlace {
    // Under him.
    BossEffects,
    Cards,
    Overlays,
    // Over him; whoever stands before him hides it.
    Attachments,
    HeroCards,
    Emblem,
    EventMarks,
    BattleMarks,
    DungeonMark,
    // Over everybody, when the whole world has been drawn.
    Balloon,
    HeadMarks,
    Name,
    Count
};
using CharacterPlaces = PlaceList<CharacterPlace, void(const RenderTarget&, const DrawObject&)>;
namespace CharacterStretch {
constexpr Stretch Under{CharacterPlace::BossEffects, CharacterPlace::Overlays};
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
    // Over whom the player points at.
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
