#pragma once
// The buttons that sort the open storage.

#include "Play/Items/ItemSortPanel.h"

class Storage;

class PyogukSortUI final : public ItemSortPanel {
public:
    static constexpr int Id = WindowId::PyogukSortUI;

    PyogukSortUI(Ui& ui, Storage& storage);
};
