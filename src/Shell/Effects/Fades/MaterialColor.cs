using Vantorial.Engine;

namespace QV;

/// <summary>A colour with which something is painted: its own, or one that its material has under another name.</summary>
internal readonly record struct MaterialColor(Drawable Drawable, string Name)
{
    /// <summary>The name of the colour that everything has.</summary>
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
