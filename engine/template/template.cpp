#include "engine/template/template.h"

#include <set>

#include "engine/template/plan.h"
#include "engine/template/read_value.h"
#include "engine/template/styles.h"
#include "engine/template/xml.h"

namespace {
using SharedPlan = std::shared_ptr<const Plan>;

// ---- The cache of plans, by template path

Map<Text, SharedPlan>& plans() {
  static Map<Text, SharedPlan> plans;
  return plans;
}

// Logs the faults of a template, but each fault only once, even if the template is read many times.
void logOnce(const List<Text>& errors) {
  static std::set<Text> logged;
  for (const auto& error : errors) {
    bool isNew = logged.insert(error).second;
    if (isNew) logError(error);
  }
}

// Returns the plan of a template, from which its objects are made. Reads the file only if the plan isn't in the
// cache yet.
SharedPlan planOf(const Text& path) {
  if (path.empty()) return {};

  auto cached = plans().find(path);
  if (cached != plans().end()) return cached->second;

  auto plan = std::make_shared<Plan>(readTemplate(path));
  logOnce(plan->errors);

  // A plan without objects isn't cached. Its file is missing or faulty, and may still be downloaded.
  bool hasObjects = plan->model() != nullptr;
  if (hasObjects) plans()[path] = plan;
  return plan;
}

// ---- Checks

struct Check {
  const Type& (*type)();                 // of the values that are checked
  std::function<Text(const void*)> run;  // returns a description of the fault, or an empty text
};
List<Check>& checks() {
  static List<Check> checks;
  return checks;
}

bool isTemplate(const Type& type) {
  return type.kind == Type::value && std::string_view(type.name) == Template::valueName;
}

void checkValue(const Type& type, const void* value, List<Text>& faults);

// Checks the elements of a list, the fields of a record, or what a Ptr or std::optional holds.
void checkValuesInside(const Type& type, const void* value, List<Text>& faults) {
  if (type.kind == Type::list) {
    auto* list = const_cast<void*>(value);  // because at() also serves code that changes the list
    for (size_t i = 0; i < type.count(list); ++i) checkValue(type.element(), type.at(list, i), faults);
  } else if (type.kind == Type::maybe) {
    const auto* held = type.get(value);
    if (held) checkValue(type.element(), held, faults);
  } else if (type.kind == Type::record) {
    eachField(type, value,
              [&](const Field& field, const void* record) { checkValue(field.type(), field.in(record), faults); });
  }
}

// Runs all checks for a value and for the values inside it. Adds a description of each fault to `faults`.
void checkValue(const Type& type, const void* value, List<Text>& faults) {
  for (const auto& check : checks()) {
    if (!type.is(check.type())) continue;

    Text fault = check.run(value);
    if (!fault.empty()) faults.push_back(fault);
  }

  if (isTemplate(type)) {
    const auto& used = *static_cast<const Template*>(value);
    bool isMissing = used && !used.exists();  // an empty path names no template, so none is missing
    if (isMissing) faults.push_back(fmt::format("no template '{}'", used.path()));
  }
  checkValuesInside(type, value, faults);
}

// Returns a description of each fault in the component's fields.
List<Text> faultsIn(const Component& component) {
  List<Text> faults;
  checkValue(component.dynamicType(), &component, faults);
  return faults;
}
}  // namespace

bool parseValue(std::string_view text, Template& value) {
  value = Template(Text(text));
  return true;
}
Text printValue(const Template& value) { return value.path(); }

bool Template::exists() const { return findTemplateSource(path_).has_value(); }

Keep<SceneObject> Template::make() const {
  auto plan = planOf(path_);
  return plan ? plan->make() : Keep<SceneObject>();
}

Ref<SceneObject> Template::instantiate(Ref<SceneObject> parent) const {
  if (!parent) return {};
  auto object = make();
  if (object) parent->addChild(object);
  return object;
}

const SceneObject* Template::model() const {
  auto plan = planOf(path_);
  return plan ? plan->model() : nullptr;
}

const ComponentClass* Template::kind() const {
  auto source = findTemplateSource(path_);
  return source ? ComponentClass::find(outermostElementName(source->text)) : nullptr;
}

void TemplateCheck::add(const Type& (*type)(), std::function<Text(const void*)> check) {
  checks().push_back({type, std::move(check)});
}

// Reads all templates. Returns the errors in their files, and the faults that the checks find in their components.
List<Text> checkTemplates() {
  List<Text> errors = StyleSheet::current().errors;
  auto addOnce = [&](const Text& error) {
    if (!errors.has(error)) errors.push_back(error);
  };

  for (const auto& path : allTemplatePaths()) {
    auto plan = planOf(path);
    for (const auto& error : plan->errors) addOnce(error);

    const SceneObject* outermostObject = plan->model();
    if (!outermostObject) continue;  // the file couldn't be read
    for (const auto& component : outermostObject->all<Component>(/*alsoHidden=*/true))
      for (const auto& fault : faultsIn(*component)) addOnce(fmt::format("{}: {}", plan->sourceOf(*component), fault));
  }
  return errors;
}

void forgetTemplates() { plans().clear(); }
