using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A card from a pack: it flies to its place, turns over, and floats there. It swings like a pendulum when it moves.</summary>
public sealed class GachaCardAnimator : Component, IUpdate
{
    private const float FlySeconds = 0.7f, FlipTime = 0.3f, DismissTime = 0.5f, SmallSize = 0.55f, DriftPeriod = 4, DriftHeight = 1, Spin = 200;

    /// <summary>Degrees for each unit per second, and the largest ones.</summary>
    private const float Lean = 0.05f, MostLean = 24;

    private const float SwingStiffness = 120, SwingDamping = 9;

    /// <summary>The longest step of the swing in seconds. Longer ones would make it unstable.</summary>
    private const float LongestStep = 1 / 30f;

    /// <summary>Above the window.</summary>
    private const float DismissHeight = 760;

    private double _driftOffset;
    private float _swing, _swingSpeed;
    private Vector2 _last;

    /// <summary>Carries the card, so that it can float about its place.</summary>
    [Set] public required LayoutRect DragHinge { get; init; }

    [Set] public required CardFlip Flip { get; init; }
    [Set] public required RewardCard Card { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    public GachaPrize Prize { get; private set; } = null!;

    /// <summary>The place of the card among the others.</summary>
    public Vector2 HomePosition { get; private set; }

    public void Setup(GachaPrize prize, Vector2 home, Action<GachaCardAnimator> inspect)
    {
        (Prize, HomePosition, _driftOffset) = (prize, home, World.Random.NextDouble() * DriftPeriod);
        Card.Setup(prize.Reward, prize.IsNew);
        Card.Button.Enabled = false;
        Button.Setup(_ => inspect(this));
        ShowAtHome();
    }

    /// <summary>Shows the end of all animations.</summary>
    public void ShowAtHome()
    {
        Rect.CancelTweens();
        (Rect.AnchoredPosition, Rect.LocalScale, Rect.Turn) = (HomePosition, new(1), 0);
        Flip.ShowSide(back: false);
        (_last, _swing, _swingSpeed) = (HomePosition, 0, 0);
    }

    /// <summary>Flies out of the pack, with the back to the player.</summary>
    public void FlyHome(Vector2 from)
    {
        Flip.ShowSide(back: true);
        _last = from;
        (Rect.AnchoredPosition, Rect.LocalScale, Rect.Turn) = (from, new(SmallSize), World.Random.Next(2) == 0 ? Spin : -Spin);
        Rect.MoveTo(HomePosition, FlySeconds, Ease.Out);
        Rect.ScaleTo(1, FlySeconds, Ease.BackOut);
        Rect.TurnTo(0, FlySeconds, Ease.Out);
    }

    public void TurnOver()
    {
        if (!Flip.IsFlipped) return;
        Flip.Flip(FlipTime);
    }

    /// <summary>Flies away, and ends when the card is out of view.</summary>
    public IEnumerator Dismiss()
    {
        Rect.CancelTweens();
        yield return Rect.MoveTo(HomePosition + new Vector2(0, DismissHeight), DismissTime, Ease.BackIn);
    }

    public void Update()
    {
        _driftOffset += Clock.Delta;
        DragHinge.AnchoredPosition = new(0, DriftHeight * MathF.Sin((float)(_driftOffset * Math.Tau / DriftPeriod)));
        Swing(Math.Min(LongestStep, Clock.Delta));
    }

    private void Swing(float seconds)
    {
        if (seconds <= 0) return;
        var lean = Math.Clamp((Rect.AnchoredPosition.X - _last.X) / seconds * Lean, -MostLean, MostLean);
        _last = Rect.AnchoredPosition;
        _swingSpeed += ((lean - _swing) * SwingStiffness - _swingSpeed * SwingDamping) * seconds;
        _swing += _swingSpeed * seconds;
        DragHinge.Turn = _swing;
    }
}
