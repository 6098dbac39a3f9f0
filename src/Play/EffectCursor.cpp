/*
 * Sorts the clicked id through a chain of tests in which the first match decides, and whatever is
 * left at the end counts as a player. The helpers then refine the answer with the optional record,
 * and each has a result for a missing one. Nothing is stored between calls.
 */
#include "Play/EffectCursor.h"

#include "Interface/Cursors.h"

#include <algorithm>

namespace {

using Record = std::optional<ClickedObject::Record>;

constexpr int BattleBySides = 2;
constexpr int CastleFight = 2;

int OnLocalObject(const Record& record, int current) {
    constexpr int inUse = 6;
    constexpr int usedUp = 4;
    if (!record) return current;
    if (record->action == usedUp) return CursorKind::Refused;
    return record->action == inUse ? CursorKind::Lit : CursorKind::Use;
}

int OnMonster(const Record& record) {
    constexpr int peaceful = 6;
    constexpr int machine = 8;
    if (record && record->kind == peaceful) return CursorKind::Talk;
    return record && record->kind == machine ? CursorKind::Use : CursorKind::Attack;
}

int OnNpc(const Record& record, int war, int current) {
    constexpr int silent[] = {213, 214, 2019, 2020};
    if (war == 0) return CursorKind::Talk;
    // Any war value other than 0 and 2 refuses the NPC, whatever its record says.
    if (war != CastleFight) return CursorKind::Refused;
    if (!record) return CursorKind::Talk;
    return std::ranges::count(silent, record->type) > 0 ? CursorKind::Refused : current;
}

int OnPlayer(const Record& record, const ClickingHero& hero, const FightingRules& rules, int current) {
    // Another side outweighs the same team: with both rules on, a team-mate on side 1 is attacked
    // by a hero on side 2. Without a record the player can't count as friendly and is attacked.
    if (rules.mode == BattleBySides) {
        bool friendly = rules.byTeam && record && record->team == hero.team;
        bool enemy = rules.bySide && record && record->side != hero.side;
        return friendly && !enemy ? current : CursorKind::Attack;
    }
    // Outside that mode this comes before the look at rules.mode, so a record with `fights` set is
    // refused even where attacks are allowed.
    if (record && record->fights) return CursorKind::Refused;
    return rules.mode > 0 ? CursorKind::Attack : CursorKind::Person;
}

} // namespace

int EffectCursor(const ClickedObject& clicked, const ClickingHero& hero, const FightingRules& rules,
                 int current) {
    const auto id = clicked.id;
    if (hero.turns || id == NoCharacter || id == hero.id) return CursorKind::Walk;
    // A local object's id can also pass the monster or NPC test, so this branch must come before
    // the general ones; an NPC would otherwise reach OnNpc instead of being refused.
    if (IsLocalObject(id)) {
        if (IsNpc(id)) return CursorKind::Refused;
        return IsMonster(id) ? CursorKind::Attack : OnLocalObject(clicked.record, current);
    }
    if (IsGroundItem(id)) return CursorKind::Take;
    if (IsMonster(id)) return OnMonster(clicked.record);
    if (IsNpc(id)) return OnNpc(clicked.record, hero.war, current);
    return OnPlayer(clicked.record, hero, rules, current);
}
