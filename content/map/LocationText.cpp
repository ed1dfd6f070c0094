/*
 * Turns a drawing made of letters into a LocationText, line by line. A line outside a section
 * names the section that follows, and an empty line ends it; the sections may come in any order.
 * Rows of things and fog are therefore kept as text until the end of the file, and are then
 * matched with the legend and the ground's size. Rows are stored as drawn, from the top down,
 * while cells count y from the bottom, so both the reader and GroundAt turn y round. Faults are
 * thrown by Fail, with the file's name and a line number.
 */
#include "content/map/LocationText.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace map {
namespace {

class Reader {
public:
    explicit Reader(const fs::path& file) : _name(file.filename().string()), _stream(file) {}

    LocationText Read() {
        LocationText location;
        std::vector<std::string> things, fog;
        std::map<char, Thing> legend;
        while (Next()) {
            if (_line.empty()) continue;
            const std::string section = _line;
            if (section == "ground") {
                location.Ground = ReadRows();
            } else if (section == "things") {
                things = ReadRows();
            } else if (section == "fog") {
                fog = ReadRows();
            } else if (section == "legend") {
                while (Next() && !_line.empty())
                    ReadLegend(legend);
            } else if (section == "more things") {
                while (Next() && !_line.empty())
                    ReadThing(location);
            } else if (section == "opens") {
                while (Next() && !_line.empty())
                    ReadOpens(location);
            } else {
                Fail("there is no section \"" + section + "\"");
            }
        }
        if (location.Ground.empty()) Fail("there is no section \"ground\"");
        // By now ReadThing may have added things from "more things", so those come first in
        // Things. The legend's entry is copied with its state and flip, and the cell is filled in
        // here.
        ForEachLetter(location, things, [&](char letter, Vec2Int cell) {
            const auto thing = legend.find(letter);
            if (thing == legend.end()) Fail(std::string("the legend does not explain ") + letter);
            location.Things.push_back(thing->second);
            location.Things.back().Cell = cell;
        });
        // A digit names its zone: '3' - '0' is 3. The index creates the zone if "opens" hasn't
        // done so.
        ForEachLetter(location, fog,
                      [&](char letter, Vec2Int cell) { location.Zones[letter - '0'].Cells.push_back(cell); });
        return location;
    }

private:
    // Lines that start with # are skipped, inside sections too, but they are counted, so that Fail
    // gives the number that a text editor shows. At the end of the file the line is cleared, so
    // that no old text is left in it.
    bool Next() {
        while (std::getline(_stream, _line)) {
            ++_number;
            if (!_line.starts_with('#')) return true;
        }
        _line.clear();
        return false;
    }

    [[noreturn]] void Fail(const std::string& reason) const {
        throw std::runtime_error(_name + ":" + std::to_string(_number) + ": " + reason);
    }

    std::vector<std::string> ReadRows() {
        std::vector<std::string> rows;
        while (Next() && !_line.empty()) {
            // ForEachLetter and GroundAt take the width from the first row alone and index the
            // others by it.
            if (!rows.empty() && _line.size() != rows.front().size()) Fail("the rows differ in length");
            rows.push_back(_line);
        }
        return rows;
    }

    // "T Tree_1", "C Building_Craft_1 state 2", "f DecorWall_6001 flipped"
    void ReadLegend(std::map<char, Thing>& legend) const {
        std::istringstream words(_line);
        char letter = 0;
        Thing thing;
        words >> letter >> thing.Type;
        ReadLook(words, thing);
        // Without a type the stream has failed, so ReadLook has read nothing and this test still
        // sees the empty name.
        if (thing.Type.empty()) Fail("a letter and a thing are needed, as in C Building_Craft_1");
        if (!legend.emplace(letter, thing).second) Fail(std::string("the legend explains twice: ") + letter);
    }

    // "Decor_1 12,8", "Building_Craft_1 12,8 state 2"
    void ReadThing(LocationText& location) const {
        std::istringstream words(_line);
        Thing thing;
        char comma = 0;
        if (!(words >> thing.Type >> thing.Cell.X >> comma >> thing.Cell.Y) || comma != ',')
            Fail("a thing and its cell are needed, as in Decor_1 12,8");
        ReadLook(words, thing);
        location.Things.push_back(thing);
    }

    void ReadLook(std::istringstream& words, Thing& thing) const {
        for (std::string word; words >> word;) {
            if (word == "flipped") {
                thing.Flip = true;
            } else if (word != "state" || !(words >> thing.State)) {
                Fail("\"" + word + "\" is neither \"flipped\" nor \"state\" with a number");
            }
        }
    }

    // "1: 12,8 13,9 or 20,4"
    void ReadOpens(LocationText& location) const {
        // The example gives zone 1 two groups: 12,8 with 13,9, and 20,4 alone. Another line for
        // the same zone adds its groups to these.
        std::istringstream words(_line);
        int zone = 0;
        char sign = 0;
        if (!(words >> zone >> sign) || sign != ':')
            Fail("a zone and its cells are needed, as in 1: 12,8 13,9");
        auto& opens = location.Zones[zone].Opens;
        opens.emplace_back();
        // Skipping spaces first lets a line that ends in them stop here instead of failing as a
        // broken cell.
        while (words >> std::ws && !words.eof()) {
            Vec2Int cell;
            if (words.peek() == 'o') {
                std::string word;
                words >> word;
                opens.emplace_back();
            } else if (words >> cell.X >> sign >> cell.Y) {
                opens.back().push_back(cell);
            } else {
                Fail("a cell is two numbers with a comma");
            }
        }
    }

    template <class Function>
    void ForEachLetter(const LocationText& location, const std::vector<std::string>& rows,
                       Function function) const {
        if (rows.empty()) return;
        const Vec2Int size = location.Size();
        if (int(rows.size()) != size.Y || int(rows.front().size()) != size.X)
            Fail("the drawing of the things or the fog isn't as large as the ground");
        for (int y = 0; y < size.Y; ++y) {
            for (int x = 0; x < size.X; ++x) {
                // The first row has the highest y: of 10 rows, y 0 is row 9.
                const char letter = rows[size_t(size.Y - 1 - y)][size_t(x)];
                if (letter != '.') function(letter, {x, y});
            }
        }
    }

    std::string _name;
    std::ifstream _stream;
    std::string _line;
    int _number = 0;
};

}  // namespace

char LocationText::GroundAt(Vec2Int cell) const {
    const Vec2Int size = Size();
    // This lets callers ask for a cell's neighbours without checking the bounds themselves.
    if (cell.X < 0 || cell.Y < 0 || cell.X >= size.X || cell.Y >= size.Y) return '~';
    return Ground[size_t(size.Y - 1 - cell.Y)][size_t(cell.X)];
}

// A file that can't be opened gives no lines, and so ends in the fault that there is no ground.
LocationText ReadLocation(const fs::path& file) {
    return Reader(file).Read();
}

}  // namespace map
