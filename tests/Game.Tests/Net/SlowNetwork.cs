using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>
/// A simulated network on which responses are late, lost, truncated or errors. The failures are random, but the same for
/// the same seed.
/// </summary>
internal sealed class SlowNetwork(Faults faults, Random random) : Network
{
    private static readonly FaultKind[] Kinds = [FaultKind.Unavailable, FaultKind.Break, FaultKind.LoseResponse, FaultKind.TruncateResponse];

    private static readonly ErrorReason[] Reasons =
        [ErrorReason.Unknown, ErrorReason.ErrorPopup, ErrorReason.Recoverable, ErrorReason.RefreshSession, ErrorReason.RenewSessionToken,
            ErrorReason.LocalConfigNotCached, ErrorReason.RequestSpecific];

    private static readonly Protocol.ErrorPopup Popup =
        new("Curtain down", "We are changing the scenery.", [new("Again", ErrorButtonAction.Retry), new("Start over", ErrorButtonAction.Reset)]);

    /// <summary>Whether all requests succeed, after a short delay.</summary>
    public bool IsReliable { get; set; } = true;

    public override double DelayOf(WebRequest request)
    {
        if (IsReliable) return random.NextDouble() * 0.2;
        switch (random.Next(6))
        {
            case 0:
                return double.PositiveInfinity;
            case 1 or 2:
                faults.Inject(Kinds[random.Next(Kinds.Length)]);
                break;
            case 3:
                faults.Inject(FaultKind.Error, error: new(Reasons[random.Next(Reasons.Length)], "as luck would have it") { ErrorPopup = Popup });
                break;
        }
        return random.NextDouble() * random.Next(1, 8);
    }
}
