using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>
/// A network as players know it: answers come late, go astray, break off or are errors. Lots decide, the same for every run
/// with the same seed.
/// </summary>
internal sealed class SlowNetwork(Faults faults, Random random) : Network
{
    private static readonly FaultKind[] Kinds = [FaultKind.Refuse, FaultKind.Break, FaultKind.LoseAnswer, FaultKind.CutAnswer];

    private static readonly ErrorReason[] Reasons =
        [ErrorReason.Unknown, ErrorReason.ErrorPopup, ErrorReason.Recoverable, ErrorReason.RefreshSession, ErrorReason.RenewSessionToken, ErrorReason.LocalConfigNotCached, ErrorReason.RequestSpecific];

    private static readonly Protocol.ErrorPopup Popup = new("Curtain down", "We are changing the scenery.", [new("Again", ErrorButtonAction.Retry), new("Start over", ErrorButtonAction.Reset)]);

    /// <summary>Everything gets through, after a moment.</summary>
    public bool IsCalm { get; set; } = true;

    public override double DelayOf(WebRequest request)
    {
        if (IsCalm) return random.NextDouble() * 0.2;
        switch (random.Next(6))
        {
            case 0:
                return double.PositiveInfinity;
            case 1 or 2:
                faults.Next(Kinds[random.Next(Kinds.Length)]);
                break;
            case 3:
                faults.Next(FaultKind.Answer, error: new(Reasons[random.Next(Reasons.Length)], "as luck would have it") { ErrorPopup = Popup });
                break;
        }
        return random.NextDouble() * random.Next(1, 8);
    }
}
