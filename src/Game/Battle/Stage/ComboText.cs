using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Calls out the combo of a turn: how many matches it has, and what the audience says to that.</summary>
public sealed class ComboText : Component, IStaticLocalizer
{
    private static readonly LocalizedString COMBO_MULTIPLIER = LocalizedString.Create("COMBO_MULTIPLIER", "{0}");
    private static readonly LocalizedString COMBO_LABEL = LocalizedString.Create("COMBO_LABEL", "COMBO");

    [Set] public required Label Multiplier { get; init; }
    [Set] public required Label Message { get; init; }
    [Set] public required Label Text { get; init; }

    /// <summary>Says nothing before the turn has enough matches.</summary>
    public void Call(Board rules, int comboCount)
    {
        if (comboCount < rules.MatchComboMin || rules.ComboTexts.Count == 0) return;
        Multiplier.Text = COMBO_MULTIPLIER.Format(comboCount);
        Message.Text = $"{COMBO_LABEL}";
        Text.Text = LocalizationManager.Instance.Get(rules.ComboTexts[Math.Min(rules.ComboTexts.Count - 1, comboCount)]);
        Transform.CancelTweens();
        Transform.LocalScale = new(0.7f);
        Transform.ScaleTo(1, 0.25f, Ease.BackOut);
    }

    public void Leave() => Transform.ScaleTo(0, 0.2f, Ease.BackIn, delay: 0.5f);
}
