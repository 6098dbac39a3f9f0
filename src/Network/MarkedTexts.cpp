/*
 * Turns marked texts into plain ones: groups of three characters become bytes, which are then
 * decrypted with Blowfish under the key set in the constructor.
 */
#include "Network/MarkedTexts.h"

#include <nettle/blowfish.h>

#include <algorithm>
#include <charconv>

static constexpr std::string_view marker = "[],.!";
static constexpr std::size_t MaxBytes = 256;

// The files store both halves of a block in little-endian order, and the cipher needs them in big-endian
// order.
static void SwapHalves(std::string& bytes) {
    // Needs a length divisible by four, which the rounding in DecodeMarkedText ensures.
    for (auto half = bytes.begin(); half != bytes.end(); half += 4) std::reverse(half, half + 4);
}

MarkedTexts::MarkedTexts(std::string_view key) {
    auto context = std::make_shared<blowfish_ctx>();
    if (key.empty()) key = "gravenok";
    blowfish_set_key(context.get(), key.size(), reinterpret_cast<const std::uint8_t*>(key.data()));
    m_context = context;
}

std::string MarkedTexts::DecodeMarkedText(std::string_view text) const {
    if (!text.starts_with(marker)) return std::string{text};
    text.remove_prefix(marker.size());

    std::string bytes;
    for (; !text.empty() && bytes.size() < MaxBytes;
         text.remove_prefix(std::min<std::size_t>(3, text.size()))) {
        auto digits = text.substr(0, 3);
        // from_chars doesn't skip blanks, so " 65" would fail without this. A group without digits
        // counts as 0.
        digits.remove_prefix(std::min(digits.find_first_not_of(' '), digits.size()));
        int value = 0;
        std::from_chars(digits.data(), digits.data() + digits.size(), value);
        bytes.push_back(static_cast<char>(value));
    }
    // Blowfish works on whole blocks of 8 bytes: 3 bytes become (3 + 7) / 8 * 8 = 8, filled up
    // with zeros.
    bytes.resize((bytes.size() + 7) / 8 * 8);

    SwapHalves(bytes);
    auto* block = reinterpret_cast<std::uint8_t*>(bytes.data());
    blowfish_decrypt(m_context.get(), bytes.size(), block, block);
    SwapHalves(bytes);
    return bytes.substr(0, bytes.find('\0'));
}
