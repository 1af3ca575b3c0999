using Vantorial.Engine;

namespace QV;

/// <summary>A colour of a drawable: its own, or one of its material's parameters.</summary>
internal readonly record struct MaterialColor(Drawable Drawable, string Name)
{
    /// <summary>The name of the colour that all drawables have.</summary>
    public const string Own = "_Color";

    public bool Exists => Name == Own || Drawable.Material?.Has(Name) == true;

    public Color Value
    {
        get => Name == Own ? Drawable.Color : Drawable.OwnMaterial.Get<Color>(Name);
        set
        {
            if (Name == Own) Drawable.Color = value;
            else Drawable.OwnMaterial.Set(Name, value);
        }
    }
}
