using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the remaining turns in the label beside it. It pulses with each change, and blinks in the last turns.</summary>
public sealed class TurnLimitText : Component, IUpdate, IStaticLocalizer
{
    private static readonly LocalizedString TURNS_DISPLAY = LocalizedString.Create("TURNS_DISPLAY", "TURNS");

    private Label _turnCountText = null!;
    private Color _defaultColor;
    private float _pulse, _totalPulse;
    private int _lastTurn = -1, _turnCount = 1;

    [Set] public Color WarningColor { get; set; } = new(1, 0, 0);

    /// <summary>The remaining turns from which the label blinks. The configuration overrides it.</summary>
    [Set] public int WarnBelowTurn { get; set; } = 3;

    [Set] public float PulseSize { get; set; } = 1.4f;

    /// <summary>In seconds.</summary>
    [Set] public float PulseLength { get; set; } = 0.75f;

    [Set] public PennerEasingFunctionType PulseCurve { get; set; } = PennerEasingFunctionType.BounceEaseOut;

    /// <summary>The caption of the number.</summary>
    [Set] public required Label TurnDisplayText { get; init; }

    public int TurnCount => _turnCount;

    public void UpdateTurns(Battle battle)
    {
        WarnBelowTurn = battle.Data.Settings.WarnBelowTurn;
        UpdateTurnInfo(battle.MoveCount, battle.Mission.TurnLimit);
    }

    /// <param name="totalCount">0 for no limit. Then the label is not changed.</param>
    public void UpdateTurnInfo(int curCount, int totalCount)
    {
        if (totalCount == 0) return;
        _turnCount = totalCount - curCount;
        ShowTexts();
    }

    public void ForceUpdate() => Update();

    public void Update()
    {
        if (_turnCount != _lastTurn && _turnCount != 0 && _totalPulse <= 1) Announce();
        else if (_turnCount <= WarnBelowTurn)
        {
            _pulse += Clock.Delta / PulseLength;
            _turnCountText.Color = Util.Lerp(WarningColor, _defaultColor, Eased);
        }
    }

    protected override void OnCreated()
    {
        _turnCountText = Object.Need<Label>();
        _defaultColor = _turnCountText.Color;
        ShowTexts();
    }

    private float Eased => PennerEasingFunctions.GetFunction(PulseCurve)(_pulse % 1, 0, 1, 1);

    private void Announce()
    {
        _pulse += Clock.Delta / PulseLength;
        _totalPulse += Clock.Delta / PulseLength;
        if (_totalPulse > 1)
        {
            (_lastTurn, _totalPulse) = (_turnCount, 0);
            Transform.LocalScale = new(1);
            _turnCountText.Color = _defaultColor;
            return;
        }
        Transform.LocalScale = new(float.Lerp(PulseSize, 1, Math.Clamp(Eased, 0, 2)));
        _turnCountText.Color = Util.Lerp(WarningColor, _defaultColor, Eased);
    }

    private void ShowTexts()
    {
        _turnCountText.Text = Util.Format("{0}", _turnCount);
        TurnDisplayText.Text = $"{TURNS_DISPLAY}";
    }
}
