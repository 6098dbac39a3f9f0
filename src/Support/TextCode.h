#pragma once
// The game's texts are bytes in code page 936, in files, in packets and in every length limit. Drawing and
// reading the keyboard need characters; logs and the operating system need UTF-8. Decoding follows GB18030,
// which reads the same two-byte characters and the client's own Korean as well. A byte that fits nowhere
// becomes U+FFFD and the text goes on.

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

std::u32string StringToWString(std::string_view text);
std::string WStringToString(std::u32string_view text); // characters without a code are left out

std::string ToUtf8(std::string_view text);
std::string FromUtf8(std::string_view utf8);
std::u32string Utf8ToWide(std::string_view utf8);
std::string WideToUtf8(std::u32string_view text);
std::string Utf16ToUtf8(std::u16string_view text);
std::u16string Utf8ToUtf16(std::string_view utf8);
bool IsUtf8(std::string_view text);

// Whether a character can be written in a text that the servers read (one or two bytes).
bool IsInCodePage(char32_t character);

// Bytes of the character that begins at the given place: 1, 2 or 4; never past the end.
std::size_t CharacterLength(std::string_view text, std::size_t at);

// At most the given number of bytes, never half a character.
std::string_view CutText(std::string_view text, std::size_t maxBytes);

std::vector<std::string> SplitString(std::string_view text, std::string_view delimiter,
                                     bool skipEmpty = false);
std::vector<std::string> SplitStringMulti(std::string_view text, const std::vector<std::string>& delimiters,
                                          bool skipEmpty = false);
std::string JoinStrings(const std::vector<std::string>& pieces, std::string_view separator);
