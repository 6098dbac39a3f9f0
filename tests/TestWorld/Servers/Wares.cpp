/*
 * Reads the item section of the script into a map and derives from each row where an item is worn,
 * which values a list shows and which command puts it on. The script is parsed once, on the first
 * call of FindWare, and later calls use the same map. The other methods work only on the fields of
 * the item that was found.
 */
#include "TestWorld/Servers/Wares.h"

#include "Support/At.h"
#include "Support/TextCode.h"
#include "TestWorld/Tables.h"

#include <array>
#include <map>
#include <sstream>

namespace {

std::map<std::uint32_t, Ware> ReadWares() {
    std::istringstream script{WholeScript()};
    std::map<std::uint32_t, Ware> wares;
    bool ours = false; // the current section is about items
    for (std::string line; std::getline(script, line);) {
        if (line.starts_with('#')) ours = line == "#item_proto";
        // Lines starting with a semicolon or # are not rows, and neither are those of other
        // sections.
        if (!ours || line.empty() || line.front() == ';' || line.front() == '#') continue;
        std::istringstream row{line};
        Ware ware;
        int kind = 0;
        // The order of the columns. If a row breaks off early, the remaining numbers stay 0.
        row >> ware.number >> ware.name >> kind >> ware.subtype >> ware.level >> ware.attack >> ware.weight >>
            ware.defence >> ware.health >> ware.price >> ware.mana;
        ware.kind = static_cast<WareKind>(kind);
        ware.name = FromUtf8(ware.name);
        // If a number occurs twice, the first row wins.
        wares.emplace(ware.number, ware);
    }
    return wares;
}

} // namespace

const Ware& FindWare(std::uint32_t number) {
    // Never changed after reading, so the references that are handed out stay valid.
    static const auto wares = ReadWares();
    return wares.at(number);
}

std::optional<int> Ware::slot() const {
    constexpr int nowhere = -1, hand = 4, drink = 8, meal = 9, quick = 10, firstAccessory = 100;
    // Indexed by subtype: 3 gives slot 5, while 8 and 11 have no slot.
    constexpr std::array clothes = {2, 0, 2, 5, 1, 6, 7, 3, nowhere, 11, 12, nowhere, 13, 14, 15};
    const bool ready = subtype % 2 == 0 && subtype != 22; // food and drinks that are worn ready for use
    switch (kind) {
    case WareKind::Worn: {
        const int slot = At(clothes, subtype);
        return slot == nowhere ? std::nullopt : std::optional{slot};
    }
    case WareKind::Weapon:
        return hand;
    case WareKind::Food:
        return subtype == 1 ? meal : drink;
    case WareKind::Goods:
    case WareKind::Single:
        return ready ? std::optional{quick} : std::nullopt;
    case WareKind::Accessory:
        // Subtypes count from 1, so subtype 1 gets slot 100 and subtype 3 slot 102.
        return firstAccessory + subtype - 1;
    case WareKind::Tool:
        return quick;
    }
    return std::nullopt;
}

// The meaning of the three places depends on the kind: food shows mana and health where other
// items show level and attack.
Ware::Values Ware::values() const {
    const auto value = [](int of) { return static_cast<unsigned>(of); };
    if (kind == WareKind::Worn) return {value(level), value(defence), 0};
    if (kind == WareKind::Food) return {value(mana), 0, value(health)};
    return {value(level), 0, value(attack)};
}

int Ware::wearCommand() const {
    switch (kind) {
    case WareKind::Worn:
        return 3;
    case WareKind::Weapon:
        return 1;
    case WareKind::Food:
        return 5;
    case WareKind::Accessory:
        return 17;
    default:
        return 15;
    }
}
