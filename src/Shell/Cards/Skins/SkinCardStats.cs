using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object in lists that request it before each set-up.</summary>
public sealed class SkinCardStats : SkinCardElement
{
    [Set] public bool Show { get; set; }

    public override void Setup(Skin? skin, Component source, Color scrimColor) => Object.Active = Show;

    public override void Reset() => Show = false;
}
