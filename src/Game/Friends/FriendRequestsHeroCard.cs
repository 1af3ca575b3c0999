using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A player who wants to become a friend.</summary>
public sealed class FriendRequestsHeroCard : PlayerCard
{
    private const float FallSeconds = 0.2f, HopSeconds = 0.2f, JoinSeconds = 0.35f, HopHeight = 10, SlideWay = 90;

    /// <summary>All that is visible, with its pivot at the lower edge.</summary>
    [Set] public required Group Body { get; init; }

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required DarkenButton AcceptButton { get; init; }
    [Set] public required DarkenButton RejectButton { get; init; }

    public SocialBasicInfo? Player { get; private set; }

    public bool CanAnswer { set => AcceptButton.Disabled = RejectButton.Disabled = !value; }

    public void Setup(SocialBasicInfo inviter, bool canAnswer)
    {
        (Player, CanAnswer) = (inviter, canAnswer);
        Show(inviter, inviter.DisplayWithTag);
        Stand();
    }

    /// <summary>Returns to the pose of a request without an answer.</summary>
    public void Stand()
    {
        this.CancelTweens();
        Pose(y: 0, scaleX: 1, scaleY: 1, opacity: 1);
    }

    /// <summary>Hops, turns over and slides down to the friends.</summary>
    public Tween Join() => this.Count(0, JoinSeconds, JoinSeconds, seconds =>
    {
        var (turn, slide) = (Math.Min(1, seconds / HopSeconds), Math.Max(0, (seconds - HopSeconds) / (JoinSeconds - HopSeconds)));
        Pose(HopHeight * MathF.Sin(MathF.PI * turn) - SlideWay * slide * slide, MathF.Abs(MathF.Cos(MathF.PI * turn)), 1, 1 - slide);
    });

    /// <summary>Falls over backwards.</summary>
    public Tween Fall() => this.Count(1, 0, FallSeconds, height => Pose(0, 1, height, height), Ease.In);

    private void Pose(float y, float scaleX, float scaleY, float opacity) =>
        (Body.Rect.AnchoredPosition, Body.Transform.LocalScale, Body.Opacity) = (new(0, y), new(scaleX, scaleY, 1), opacity);
}
