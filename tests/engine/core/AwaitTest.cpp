#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

/// The compiler destroys twice what a lambda inside a co_await captures by value: a reference count or a text is then
/// freed while it is still used, long after the line that did it.
TEST(Await, LambdasInsideCaptureByReference) {
    const std::regex lambda(R"((?:^|[^\w)\]])\[([^\[\]]*)\]\s*[({])"),
        harmless(R"(\s*(&\w*|this)\s*(,\s*(&\w*|this)\s*)*|\s*)");
    for (const char* folder : {"engine", "game", "tests"})
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(std::string(SOURCE_FOLDER "/") + folder)) {
            if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
            std::ifstream in(file.path());
            const std::string text(std::istreambuf_iterator<char>(in), {});
            for (size_t at = text.find("co_await "); at != text.npos; at = text.find("co_await ", at + 1)) {
                const std::string statement = text.substr(at, text.find_first_of(";{}", at) - at + 1);
                std::smatch found;
                if (std::regex_search(statement, found, lambda) && !std::regex_match(found[1].str(), harmless))
                    ADD_FAILURE() << file.path() << ":" << std::count(text.begin(), text.begin() + long(at), '\n') + 1
                                  << ": " << statement;
            }
        }
}

}  // namespace
