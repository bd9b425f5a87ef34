from plain import paint
