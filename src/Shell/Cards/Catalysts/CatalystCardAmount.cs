/*
 * Writes the amount into the label beside it and, on request, flies a copy of that label upwards
 * with the change. The routine works on the copy alone, so the label can be set up again while it
 * runs. A later call replaces the routine that Animating reports on, but doesn't stop the earlier
 * one.
 */
using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the owned and the required amount. The text is red if there are too few, or green if more can be crafted.
/// </summary>
public sealed class CatalystCardAmount : CatalystCardElement
{
    private const float Rise = 0.3f, Hold = 0.4f, Drift = 0.3f;

    private static readonly Color Red = Util.StringToColor("#FF4444"), Green = Util.StringToColor("#79BF32");

    private Routine? _animation;

    public bool Animating => _animation is { Ended: false };

    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor)
    {
        if (catalyst is null) return;
        var label = Object.Need<Label>();
        var isShort = requiredAmount > 0 && amount < requiredAmount;
        // Only a shortage is coloured: 5 of 5 stays white, while 3 of 5 is green if the loaded
        // player has the ingredients. Without a player it is red.
        var color = !isShort ? Color.White : ProfileManager.Player is { } player && catalyst.HasCraftingIngredients(ConfigManager.Data, player) ? Green : Red;
        label.Text = requiredAmount < 1 ? Util.Format("{0:N0}", amount) : Util.Format("{0:N0}/<color=#8D8178>{1:N0}</color>", amount, requiredAmount);
        DarkenButton.Recolor(label, color * scrimColor);
    }

    /// <summary>Animates a copy of the label upwards that shows the change in amount.</summary>
    public void AnimateAmount(long delta) =>
        _animation = StartRoutineFast(Fly(Util.Format(delta >= 1 ? "+{0:N0}" : "{0:N0}", delta), delta >= 1 ? Green : Red));

    private IEnumerator Fly(string text, Color color)
    {
        var copy = Object.Copy(Object.Parent!);
        try
        {
            // The copy brings this component along, but is only needed as a label.
            copy.Get<CatalystCardAmount>()?.Destroy();
            var (label, rect) = (copy.Need<Label>(), copy.Rect);
            (label.Text, label.Color) = (text, color);
            rect.AnchorMin = default;
            rect.AnchorMax = new(1, 1);
            rect.OffsetMin = default;
            rect.OffsetMax = default;
            yield return rect.MoveTo(new Vector2(0, 45), Rise, Ease.Out);
            yield return Wait.Seconds(Hold);
            var drift = rect.MoveTo(new Vector2(0, 67.5f), Drift, Ease.BackOut);
            // Fades while the move runs: with 0.15 of the 0.3 seconds left, the alpha is 0.5. The
            // move is awaited afterwards, so the copy isn't destroyed before it ends.
            for (var left = Drift; left > 0; left -= Clock.Delta)
            {
                label.Color = color.WithAlpha(left / Drift);
                yield return null;
            }
            yield return drift;
        }
        finally { copy.Destroy(); }
    }
}
