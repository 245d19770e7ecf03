#pragma once

#include <iosfwd>

#include "engine/core/Fields.h"

struct KnownType;

namespace Utility {

/// Finds the classes that have announced themselves (`KnownType`) by their names.
class Assembly {
public:
    /// By full name, which may be followed by a comma, a blank and the floor. Null when there is none.
    static const KnownType* GetType(const std::string& typeName);

    // --- the game itself calls none of these ---
    static std::vector<const KnownType*> GetTypes();
    static void GetTypes(std::vector<const KnownType*>* results);
    /// The floors in which there are any.
    static const std::vector<std::string>& GetAssemblies();
};

/// Records with a field list as JSON text, and back. What fails throws.
class Json {
public:
    // --- the game itself calls none of these ---
    /// Records are written by engine::WriteRecord and read by engine::ReadRecord.
    template <class T> static std::string ToJson(const T& obj) {
        return Written([&] { return engine::WriteRecord(obj); });
    }
    template <class T> static T ToObject(std::string_view json) {
        T obj{};
        Read(json, [&](const engine::Data& data) { return engine::ReadRecord(obj, data); });
        return obj;
    }
    /// Fills an object whose class is known by its field list.
    static void ToObject(const engine::FieldList* objectType, std::string_view json, void* obj);

private:
    static std::string Written(const std::function<engine::Data()>& write);
    static void Read(std::string_view json, const std::function<int(const engine::Data&)>& read);
};

/// Digests, encodings and ciphers over bytes. What cannot be decoded or decrypted throws.
class Security {
public:
    // --- the game itself calls none of these ---
    /// Digests come from engine/storage/Digest.h.
    using Bytes = std::string_view;

    static std::string ToHex(Bytes bytes);  // upper case
    static std::string ToBase64(Bytes bytes);
    static std::string FromBase64(std::string_view text);

    // Digests as hexadecimal text; of a stream, what is left in it.
    static std::string GetSHA1(Bytes bytes);
    static std::string GetSHA1(std::istream& stream);
    static std::string GetSHA256(Bytes bytes);
    static std::string GetSHA256(std::istream& stream);
    static std::string GetSHA512(Bytes bytes);
    static std::string GetSHA512(std::istream& stream);

    /// AES in CBC mode with PKCS#7 padding.
    struct Rijndael {
        std::string key, iv;
        void Transform(std::istream& input, std::ostream& output, bool encrypts) const;
    };
    static Rijndael CreateRijndael(Bytes key, Bytes iv);

    static std::string AESEncryption(Bytes bytes, Bytes key, Bytes iv);
    static std::string AESEncryption(std::istream& input, Bytes key, Bytes iv);
    static void AESEncryption(std::istream& input, std::ostream& output, Bytes key, Bytes iv);
    static std::string AESDecryption(Bytes bytes, Bytes key, Bytes iv);
    static std::string AESDecryption(std::istream& input, Bytes key, Bytes iv);
    static void AESDecryption(std::istream& input, std::ostream& output, Bytes key, Bytes iv);

    static std::string GetMD5(Bytes bytes);
    static std::string GetStreamMD5(std::istream& stream);
    /// RSA with PKCS#1 v1.5 padding. The key is XML: Modulus and Exponent, and for decrypting D, each in Base64.
    static std::string RSAEncryption_Public(Bytes bytes, std::string_view xmlKey);
    static std::string RSADecryption_Public(Bytes bytes, std::string_view xmlKey);
    /// In place; answers the same buffer.
    static std::string& XOR(std::string& bytes, uint8_t key);
};

}  // namespace Utility
