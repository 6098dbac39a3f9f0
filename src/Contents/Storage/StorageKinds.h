#pragma once
// The storages that the one window shows. They differ in a row of this table.

#include "Play/Items/ItemDetail.h"
#include "World/Items/ItemKinds.h"

// The window's own modes.
enum class StorageMode { AtKeeper = 1, ByCharm = 2, Manor = 3, Belonging = 4, ByTalisman = 5 };

struct StorageKind {
    StorageMode mode;
    int main;      // of its requests; what they ask for has the same sub command everywhere
    int answers;   // on this one
    int where;     // of the details of what lies there; see ItemDetail
    unsigned must; // flags of what is put in
    unsigned mustNot;
    unsigned flags;           // of all that lies there: no packet brings them
    bool ofCharacter = false; // has a second tab, which is paid for, and a lock
    bool grows = false;       // line by line, for money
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
