#include "network/demo.h"

#include "data/texts.h"
#include "support/local_files.h"
#include "support/text.h"

#include <map>

using KCommonFunction::getArrformStringBySymbol;

static std::map<int, std::vector<std::string>> readAnswers() {
  std::map<int, std::vector<std::string>> answers;
  int id = 0;
  const auto text = FSFileManager::readStringFromFile("demo_answers.txt", PackagedAssets, BuiltInKey);
  for (auto& line : getArrformStringBySymbol(text.value_or(""), "\n")) {
    if (line.empty() || line[0] == '#') continue;
    const bool goesOn = line[0] == ' ';
    auto fields = getArrformStringBySymbol(std::string_view(line).substr(goesOn), ";");
    if (!goesOn) id = eng::toInt(fields[0]);
    answers[id].insert(answers[id].end(), fields.begin() + !goesOn, fields.end());
  }
  return answers;
}

Fields demoAnswer(int id, const Fields& request) {
  static const auto answers = readAnswers();
  Fields answer;
  if (auto found = answers.find(id); found != answers.end())
    for (auto& field : found->second)
      answer.add(field.starts_with('{') ? words(std::string_view(field).substr(1, field.size() - 2)) : field);
  if (id == 3) // the hero that was chosen
    for (auto& field : request.texts()) answer.add(field);
  return answer;
}
