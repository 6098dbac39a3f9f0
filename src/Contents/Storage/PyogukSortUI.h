#pragma once
// Sorts what lies in the open storage.

#include "Play/Items/ItemSortPanel.h"

class Storage;

class PyogukSortUI final : public ItemSortPanel {
public:
    static constexpr int Id = WindowId::PyogukSortUI;

    PyogukSortUI(Ui& ui, Storage& storage);
};
