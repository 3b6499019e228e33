# Writes a table of what the sources hold, so that a changed recipe makes its own pictures anew and no others.
# The edition is the number of changes so far.
# Most files without recipes count together as "common"; those that few recipes use count by themselves.
file(GLOB_RECURSE files RELATIVE ${FOLDER} ${FOLDER}/*.cpp ${FOLDER}/*.h)
list(SORT files)
set(common "")
set(rows "")
foreach(name ${files})
    file(SHA1 ${FOLDER}/${name} sum)
    string(SUBSTRING ${sum} 0 12 sum)
    file(STRINGS ${FOLDER}/${name} chapter REGEX "^Chapter [A-Za-z]+Recipes\\(\\) {")
    if(chapter OR name MATCHES "^((CityFolk|Figures|Glow|Noise)\\.cpp|Terrain\\.(cpp|h))$")
        string(APPEND rows "    {\"${name}\", \"${sum}\"},\n")
    elseif(NOT name MATCHES "^(main|Workshop|ContactSheet|Plain|Recipes|solids/)")
        string(APPEND common ${sum})
    endif()
endforeach()
set(solids "")
foreach(name ${files})
    if(name MATCHES "^solids/")
        file(SHA1 ${FOLDER}/${name} sum)
        string(APPEND solids ${sum})
    endif()
endforeach()
string(SHA1 common "${common}")
execute_process(COMMAND git -C ${FOLDER} rev-list --count HEAD -- . OUTPUT_VARIABLE edition ERROR_QUIET OUTPUT_STRIP_TRAILING_WHITESPACE)
if(NOT edition MATCHES "^[0-9]+$")
    set(edition 0)
endif()
string(SHA1 solids "${solids}")
file(WRITE ${OUT} "#include <map>
#include <string>

namespace art {

int edition() { return ${edition}; }

std::string sourceMark(const std::string& file) {
    static const std::map<std::string, std::string> marks = {
${rows}    {\"solids\", \"${solids}\"},
    {\"common\", \"${common}\"}};
    const auto found = marks.find(file);
    return found == marks.end() ? std::string() : found->second;
}

}  // namespace art
")
