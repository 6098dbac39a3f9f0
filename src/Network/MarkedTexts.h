#pragma once
// Some texts in the data files are encrypted: a marker, then every byte as three decimal digits.

#include <memory>
#include <string>
#include <string_view>

struct blowfish_ctx;

class MarkedTexts {
public:
    // `key` comes from the settings and must match the data files. An empty one counts as the usual key.
    explicit MarkedTexts(std::string_view key = {});

    // Decrypts a marked text and returns any other text unchanged.
    std::string DecodeMarkedText(std::string_view text) const;

private:
    std::shared_ptr<const blowfish_ctx> m_context;
};
