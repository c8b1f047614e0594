/*
 * Pins down how one line of a table splits into fields, and where reading stops, by feeding string
 * streams to the reader and comparing the rows it fills.
 */
#include "foundation/settings/csv_file_reader.h"

#include <sstream>

#include <gmock/gmock.h>

namespace foundation {
namespace {

using Fields = std::vector<std::string>;

TEST(CsvFileReaderTest, ReadsFieldsAsTheTablesWriteThem) {
    // A comma at the very end adds no empty field, though one at the start or in the middle does.
    const std::pair<const char*, Fields> cases[] = {
        {"a,b,c", {"a", "b", "c"}},
        {"a,,c", {"a", "", "c"}},
        {"a,", {"a"}},
        {"！,b", {"！", "b"}},  // begins with the same byte as a spreadsheet's mark
        {",a", {"", "a"}},
        {R"(a,"b,c",d)", {"a", "b,c", "d"}},
        {R"("say ""yes""",b)", {"say \"yes\"", "b"}},
        {R"("",b)", {"", "b"}},
        {R"("a"dropped,b)", {"a", "b"}},
        {R"("open,b)", {"open,b"}},
        {R"("open "")", {"open \""}},
        {R"(one\ntwo,"x\ny")", {"one\ntwo", "x\ny"}},
    };
    for (const auto& [line, fields] : cases) {
        std::istringstream text(line);
        // Stale fields show whether ReadRow replaces or appends.
        CsvRow row{{"left", "over", "from", "before"}, ""};
        EXPECT_TRUE(CsvFileReader(text).ReadRow(row));
        EXPECT_EQ(row.fields, fields) << line;
    }
}

TEST(CsvFileReaderTest, EndsAtAnEmptyLineOrTheLastOne) {
    // A UTF-8 byte order mark, then all three line endings; the empty line ends the reading before
    // "never".
    std::istringstream text("\xEF\xBB\xBFkey,text\r\nlast\rreally last\n\nnever");
    CsvFileReader reader(text);
    std::vector<Fields> read;
    for (CsvRow row; reader.ReadRow(row);)
        read.push_back(row.fields);
    EXPECT_THAT(read, testing::ElementsAre(Fields{"key", "text"}, Fields{"last"}, Fields{"really last"}));
}

}  // namespace
}  // namespace foundation
