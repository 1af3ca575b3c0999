using Vantorial.Engine;

namespace QV;

/// <summary>The state icon on a sort or filter button: active, inactive or neither.</summary>
public sealed class ToggleImage : Component
{
    public enum State { Neutral, Off, On }

    [Set] public Picture? NeutralSprite { get; set; }
    [Set] public Picture? OffSprite { get; set; }
    [Set] public Picture? OnSprite { get; set; }

    public void UpdateImage(State newState) => Object.Need<Image>().Picture = newState switch
    {
        State.On => OnSprite,
        State.Off => OffSprite,
        State.Neutral => NeutralSprite,
        _ => null,
    };
}
