/*
 * Lets an effect work with its own context type while callers handle only the base type.
 * GetContext creates the matching object, and the three final functions cast it back before they
 * call Mark, Check or Do.
 */
#pragma once

#include <boost/core/type_name.hpp>
#include <boost/core/typeinfo.hpp>
#include <stdexcept>

#include "battle/flow/patterns/CellEffectContext.h"

namespace quib {

/// An effect with its own type of Context. Subclasses override the functions that take that type.
template <class OwnContext>
class TypedCellEffect : public AbstractCellEffect {
public:
    std::shared_ptr<Context> GetContext() const final { return std::make_shared<OwnContext>(); }

    void MarkEffect(Context& context) final { Mark(Typed(context)); }
    EffectCheckResult CheckEffect(Context& context) final { return Check(Typed(context)); }
    Routine DoEffect(std::shared_ptr<Context> context) final {
        OwnContext& typed = Typed(*context);
        // The new pointer shares ownership with the old one but has the derived type, so the
        // context stays alive as long as the routine holds it.
        return Do({std::move(context), &typed});
    }

protected:
    virtual void Mark(OwnContext& context) = 0;
    // Effects that don't override this are a reason to attack in any case.
    virtual EffectCheckResult Check(OwnContext&) { return EffectCheckResult::AlwaysExecute; }
    virtual Routine Do(std::shared_ptr<OwnContext> context) = 0;

private:
    static OwnContext& Typed(Context& context) {
        // Contexts derived from OwnContext pass too. A context made by a different kind of effect
        // throws here instead of being misread.
        if (auto* typed = dynamic_cast<OwnContext*>(&context)) return *typed;
        throw std::invalid_argument("Mismatched context type: Need " + boost::core::type_name<OwnContext>() +
                                    " but got " + boost::core::demangled_name(typeid(context)) + ".");
    }

    BOOST_DESCRIBE_CLASS(TypedCellEffect, (AbstractCellEffect), (), (), ())
};

}  // namespace quib
