/*
 * Walks through nested data: each container passes the visitor on to what it holds, down to the
 * single values.
 */
#include "engine/fields/Field.h"

#include "engine/fields/DescribedClass.h"

namespace engine {

void FieldVisitor::Visit(ListField& field) {
    for (size_t i = 0; i < field.Size(); ++i)
        field.VisitItem(i, *this);
}

void FieldVisitor::Visit(MapField& field) {
    while (field.MoveNext()) {
        field.VisitCurrentKey(*this);
        field.VisitCurrentValue(*this);
    }
}

void FieldVisitor::Visit(RecordField& field) {
    for (const Field& inner : field.description.fields)
        inner.visit(field.record, *this);
}

void FieldVisitor::Visit(OwnedField& field) {
    // An empty field has no class, so nothing is visited. Otherwise the value's actual class
    // decides which fields are.
    if (const DescribedClass* description = field.Class()) {
        RecordField record{field.Value(), *description};
        Visit(record);
    }
}

}  // namespace engine
