#include "engine/template/template.h"

#include <set>

#include "engine/template/plan.h"
#include "engine/template/read_value.h"
#include "engine/template/styles.h"
#include "engine/template/xml.h"

namespace {
using SharedPlan = std::shared_ptr<const Plan>;

Map<Text, SharedPlan>& plans() {
  static Map<Text, SharedPlan> plans;
  return plans;
}

struct Check {
  const Type& (*type)();
  std::function<Text(const void*)> run;
};
List<Check>& checks() {
  static List<Check> checks;
  return checks;
}

void logOnce(const List<Text>& errors) {
  static std::set<Text> logged;
  for (const auto& error : errors)
    if (logged.insert(error).second) logError(error);
}

// Plans are kept for good, and there are hundreds.
Plan compact(Plan plan) {
  plan.objects.shrink_to_fit();
  plan.parts.shrink_to_fit();
  plan.links.shrink_to_fit();
  for (auto& part : plan.parts) part.values.shrink_to_fit();
  return plan;
}

SharedPlan planOf(const Text& path) {
  if (path.empty()) return {};
  auto& plan = plans()[path];
  if (!plan) {
    plan = std::make_shared<Plan>(compact(readTemplate(path)));
    logOnce(plan->errors);
    // Its file may still be on the way.
    if (plan->objects.empty()) return std::exchange(plan, nullptr);
  }
  return plan;
}

// Everything that a component holds; templates that it names must exist.
void checkValue(const Type& type, const void* value, List<Text>& wrong) {
  for (const auto& check : checks())
    if (type.is(check.type())) wrong.push_back(check.run(value));
  if (type.kind == Type::value && std::string_view(type.name) == Template::valueName) {
    const auto& other = *static_cast<const Template*>(value);
    if (other && !other.exists()) wrong.push_back(fmt::format("no template '{}'", other.path()));
  } else if (type.kind == Type::list) {
    for (size_t i = 0; i < type.count(value); ++i)
      checkValue(type.element(), type.at(const_cast<void*>(value), i), wrong);
  } else if (type.kind == Type::maybe) {
    if (const auto* held = type.get(value)) checkValue(type.element(), held, wrong);
  } else if (type.kind == Type::record) {
    eachField(type, value,
              [&](const Field& field, const void* record) { checkValue(field.type(), field.in(record), wrong); });
  }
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
  return plan && !plan->objects.empty() ? plan->objects[0].model.get() : nullptr;
}

const ComponentClass* Template::kind() const {
  auto source = findTemplateSource(path_);
  return source ? ComponentClass::find(outermostElement(source->text)) : nullptr;
}

void TemplateCheck::add(const Type& (*type)(), std::function<Text(const void*)> check) {
  checks().push_back({type, std::move(check)});
}

List<Text> checkTemplates() {
  List<Text> errors = StyleSheet::current().errors;
  auto add = [&](const Text& error) {
    if (!errors.has(error)) errors.push_back(error);
  };
  for (const auto& path : allTemplatePaths()) {
    auto plan = planOf(path);
    for (const auto& error : plan->errors) add(error);
    for (const auto& part : plan->parts) {
      List<Text> wrong;
      checkValue(part.kind->type(), part.model.get(), wrong);
      for (const auto& text : wrong)
        if (!text.empty()) add(fmt::format("{}:{}: {}", *part.file, part.line, text));
    }
  }
  return errors;
}

void forgetTemplates() { plans().clear(); }
