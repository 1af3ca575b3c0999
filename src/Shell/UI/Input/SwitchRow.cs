using Vantorial.Engine;

namespace QV;

/// <summary>Makes the whole row of a switch answer to a tap.</summary>
public sealed class SwitchRow : Component, ITouchTarget, IPointerClick
{
    bool ITouchTarget.Touchable => true;

    public void OnPointerClick(PointerEvent pointer) => Object.GetBelow<ButtonCheckbox>()?.Object.Get<DarkenButton>()?.HandleOnClick(trackAnalytics: true);
}
