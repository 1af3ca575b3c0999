using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Drops the card after a defeat, and raises it when the team is revived.</summary>
public partial class BattleTeamHeroView
{
    private const float FallTime = 0.3f, RiseTime = 0.35f;

    /// <summary>Degrees by which a card tilts, alternating with its neighbours, and units by which it sinks.</summary>
    private const float Tilt = 9, Depth = 8;

    private bool _hasFallen;

    public void Fall()
    {
        if (_hasFallen || !CardObject.IsAlive()) return;
        _hasFallen = true;
        var tilt = Object.SiblingIndex % 2 == 0 ? Tilt : -Tilt;
        CardObject.Transform.TurnTo(tilt, FallTime, Ease.BackOut);
        CardObject.Rect.MoveTo(CardObject.Rect.AnchoredPosition - new Vector2(0, Depth), FallTime, Ease.In);
        SetupBattleCard();
    }

    public void Rise()
    {
        if (!_hasFallen || !CardObject.IsAlive()) return;
        _hasFallen = false;
        CardObject.Transform.TurnTo(0, RiseTime, Ease.BackOut);
        CardObject.Rect.MoveTo(CardObject.Rect.AnchoredPosition + new Vector2(0, Depth), RiseTime, Ease.BackOut);
        SetupBattleCard();
    }
}
