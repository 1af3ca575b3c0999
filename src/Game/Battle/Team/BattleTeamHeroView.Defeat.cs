using Vantorial.Engine;

namespace QV;

/// <summary>Drops the card after a defeat, and raises it when the team is revived.</summary>
public partial class BattleTeamHeroView
{
    private const float FallTime = 0.3f, RiseTime = 0.35f;

    /// <summary>Degrees by which a card tilts, alternating with its neighbours, and units by which it sinks.</summary>
    private const float Tilt = 9, Depth = 8;

    private bool _hasFallen;
    private float _sunk;
    private Tween? _sinking;

    /// <summary>The units by which the card is raised while its skill is charged. A fallen card lies deeper by <see cref="Depth"/>.</summary>
    internal float Lift
    {
        get;
        set
        {
            field = value;
            PlaceCard();
        }
    }

    public void Fall()
    {
        if (_hasFallen || !CardObject.IsAlive()) return;
        _hasFallen = true;
        var tilt = Object.SiblingIndex % 2 == 0 ? Tilt : -Tilt;
        CardObject.Transform.TurnTo(tilt, FallTime, Ease.BackOut);
        Sink(Depth, FallTime, Ease.In);
        SetupBattleCard();
        UpdateSkillBar();
    }

    public void Rise()
    {
        if (!_hasFallen || !CardObject.IsAlive()) return;
        _hasFallen = false;
        CardObject.Transform.TurnTo(0, RiseTime, Ease.BackOut);
        Sink(0, RiseTime, Ease.BackOut);
        SetupBattleCard();
        UpdateSkillBar();
    }

    private void Sink(float depth, float seconds, Ease ease)
    {
        _sinking?.Cancel();
        _sinking = this.Count(_sunk, depth, seconds, Show, ease);

        void Show(float sunk)
        {
            _sunk = sunk;
            PlaceCard();
        }
    }

    private void PlaceCard()
    {
        if (CardObject.IsAlive()) CardObject.Rect.AnchoredPosition = CardObject.Rect.AnchoredPosition with { Y = Lift - _sunk };
    }
}
