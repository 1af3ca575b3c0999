using System.Globalization;
using System.Text.RegularExpressions;
using Vantorial.Engine;

namespace QV;

/// <summary>Inserts variables of the battle's formulas in the label beside it: "Fury {fury}".</summary>
public sealed partial class BattleVarsText : Component, IUpdate
{
    /// <summary>15 digits, so that 0.1 + 0.2 is shown as 0.3.</summary>
    private const string WithoutRoundingErrors = "G15";

    private Label _text = null!;
    private string? _originalText;

    public void Update()
    {
        if (BattleController.Instance.Live() is not { HasBattle: true, Battle: var battle }) return;
        // In the player's language, until this component replaces it.
        _originalText ??= _text.Text;
        // Reading a variable would fix its default value too early.
        _text.Text = Variable().Replace(_originalText, match =>
            battle.FindVar(match.Value[1..^1])?.ToString(WithoutRoundingErrors, CultureInfo.CurrentCulture) ?? "");
    }

    protected override void OnCreated() => _text = Object.Need<Label>();

    [GeneratedRegex(@"\{[\w\-.]+\}")]
    private static partial Regex Variable();
}
