/*
 * Erases login secrets from memory and works out which picture shows a character on the selection
 * screen.
 */
#include "Scenes/LoginData.h"

#include <cstring>

void Wipe(std::string& secret) {
    explicit_bzero(secret.data(), secret.capacity());
    secret.clear();
}

void Credentials::Wipe() {
    for (auto* text : {&account, &password}) ::Wipe(*text);
}

// A special form outranks the grade, and combinations without a picture of their own give 9.
// Gender 1, grade 7 and form 2 give 14 + 13 + 2 = 29.
int slot_image_number(const CharacterSlot& slot) {
    constexpr int perGender = 14;
    const int gender = slot.choice.gender;
    const int form = static_cast<int>(slot.form & 0xFFFF);
    const int base = gender * perGender;
    if (slot.special_form == 1) return base + 21;
    if (slot.special_form == 2) return base + 22;
    if (slot.grade <= 6) return base + 9 + slot.choice.kind;
    if (slot.grade == 7) return base + 13 + form;
    if (slot.grade == 8) return base + 17;
    if (slot.grade == 9 && form <= 3) return base + 18;
    if (slot.grade == 9 && form <= 5) return base + 15 + form;
    if (slot.grade == 10) return gender + form * 2 + 37;
    if (slot.grade == 11) return gender + form * 2 + 53;
    return 9;
}
