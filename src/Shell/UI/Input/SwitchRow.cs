using Vantorial.Engine;

namespace QV;

/// <summary>Makes the whole row of a switch react to taps.</summary>
public sealed class SwitchRow : Component, ITouchTarget, IPointerClick
{
    bool ITouchTarget.Touchable => true;

    public void OnPointerClick(PointerEvent pointer) => Object.GetBelow<ButtonCheckbox>()?.Object.Get<DarkenButton>()?.HandleOnClick(trackAnalytics: true);
}
