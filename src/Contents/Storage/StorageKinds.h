#pragma once
// The kinds of storages, one row each. All are shown in the same window.

#include "Play/Items/ItemDetail.h"
#include "World/Items/ItemKinds.h"

#include <algorithm>

// The values are the window's modes.
enum class StorageMode { AtKeeper = 1, ByCharm = 2, Manor = 3, Belonging = 4, ByTalisman = 5 };

struct StorageKind {
    StorageMode mode;
    int main;      // main command of requests; the sub commands are the same for all kinds
    int answers;   // main command of the answers
    int where;     // identifies the storage in requests for an item's description; see ItemDetail
    unsigned must; // flags that an item must have to be put in
    unsigned mustNot;
    unsigned flags;           // flags that all items here get, since packets don't have them
    bool ofCharacter = false; // has a second tab, which costs money, and a lock
    bool grows = false;       // can be extended line by line for money
};

inline constexpr StorageKind StorageKinds[] = {
    {StorageMode::AtKeeper, 125, 125, ItemDetail::Storage, ItemFlag::MayBePutAway, 0, ItemFlag::Any, true,
     false},
    {StorageMode::ByCharm, 126, 125, ItemDetail::Storage, ItemFlag::MayBePutAway, 0, ItemFlag::Any, true,
     false},
    {StorageMode::Belonging, 251, 251, ItemDetail::SharedStorage, 0, ItemFlag::MayChangeHands, 0, false,
     true},
    {StorageMode::ByTalisman, 252, 251, ItemDetail::SharedStorage, 0, ItemFlag::MayChangeHands, 0, false,
     true},
    {StorageMode::Manor, 45, 125, ItemDetail::Storage, ItemFlag::MayBePutAway, 0, ItemFlag::Any},
};

inline const StorageKind* KindOf(StorageMode mode) {
    return std::ranges::find(StorageKinds, mode, &StorageKind::mode);
}
