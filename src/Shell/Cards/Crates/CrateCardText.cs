/*
 * Writes a crate's name and amount through a CardText that the first Setup builds and later ones
 * reuse.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}", "{amount:N0}".</summary>
public sealed class CrateCardText : CrateCardElement
{
    private CardText? _text;

    public override void Setup(Crate? crate, Component source, double amount, Color scrimColor)
    {
        // Must come before the null case blanks the label, whose initial text is the format.
        _text ??= new(Object.Need<Label>(), "name", "amount");
        _text.Tint(scrimColor);
        if (crate is null) Object.Need<Label>().Text = "";
        else _text.Show(crate.Display, amount);
    }
}
