/*
 * Both directions work on single bytes, so a UTF-8 letter such as ä becomes two codes, %C3%A4, and
 * is joined again without any knowledge of characters.
 */
#include "base/PercentEncoding.h"

#include <charconv>
#include <cstdint>

std::string percentEncoded(std::string_view text)
{
    static constexpr char kHex[] = "0123456789ABCDEF";
    std::string encoded;
    encoded.reserve(text.size() * 2);
    for (const char c : text) {
        const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
                             c == '_' || c == '.' || c == '~';
        if (isPlain) {
            encoded += c;
        } else {
            encoded += '%';
            // Without the cast, a byte from 128 on could be negative and give an index below 0.
            encoded += kHex[static_cast<uint8_t>(c) >> 4];
            encoded += kHex[c & 15];
        }
    }
    return encoded;
}

std::string percentDecoded(std::string_view text)
{
    std::string decoded;
    decoded.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t byte = 0;
        const char* digits = text.data() + i + 1;
        // Both digits must exist and be read: in "%4G" the reading stops after the 4, so the %
        // stays as it is.
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            decoded += static_cast<char>(byte);
            i += 2;
        } else {
            decoded += text[i];
        }
    }
    return decoded;
}
