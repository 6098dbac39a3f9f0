/*
 * Writes a character's data as text, from its position and identity through the numbered effect
 * places to the ids of its pictures. It only reads the character, so it can be called at any point
 * without changing what is shown.
 */
#include "World/char_type.h"

#include "Support/Format.h"
#include "Support/GameText.h"

std::string char_debug_dump(const char_type& character) {
    const auto& who = character.identity;
    const auto& look = character.animation;
    std::string dump =
        Sprintf("id:%#08x dir:%d action:%d x:%d y:%d serial:%u pos:%u proto:%u\n", character.id(), look.dir,
                look.action, character.motion.at.x, character.motion.at.y, who.serial, who.pos, who.proto);
    dump += Sprintf("name:%s sex:%d agi:%d cls:%d step:%d live:%d ScreenX:%d ScreenY:%d essen_flag:%d "
                    "m_lSubAttackAction:%d bSpecialChar:%d\n",
                    GameText{who.label}, who.sex, who.agi, who.cls, who.step, character.live(),
                    character.screen().x, character.screen().y, who.essen_flag, look.m_lSubAttackAction,
                    who.bSpecialChar);
    // The client only fills the first of these lists.
    const auto& places = character.effects.eff_pos;
    for (std::size_t i = 0; i < places.size(); ++i)
        dump += Sprintf("eff_pos[%d] = %u eff_mid[%d] = 0\n", i, places[i], i);
    for (std::size_t i = 0; i < places.size(); ++i)
        dump += Sprintf("emoticon_pos[%d] = 0 emoticon_mid[%d] = 0\n", i, i);
    const auto& set = look.sprite;
    // These are the normal pictures, even while a costume is shown. An id of 0 means that the set,
    // or its attack set, is missing.
    dump +=
        Sprintf("sprite:%d sprite_sub:%d \n", set ? set->id : 0, set && set->attack ? set->attack->id : 0);
    return dump;
}
