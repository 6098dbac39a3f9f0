/*
 * Declares a dialog that passes the typed password, or the wish to cancel, to the StorageLock it
 * refers to.
 */
#pragma once
// The dialog for typing the storage's password.

#include "Interface/Window.h"

class StorageLock;

class StoragePassword final : public window {
public:
    static constexpr int Id = WindowId::StoragePassword;

    StoragePassword(Ui& ui, StorageLock& lock);

private:
    void Submit();
    void Empty();
    void OnOpen(int mode) override;
    void OnClose() override;

    StorageLock& m_lock;
};
