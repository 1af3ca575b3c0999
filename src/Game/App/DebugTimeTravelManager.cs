using System.Globalization;

namespace QV;

/// <summary>The developers' journeys: requests ask the server to answer as if it were another time.</summary>
public sealed class DebugTimeTravelManager : Singleton<DebugTimeTravelManager>
{
    /// <summary>Against the device's clock.</summary>
    public TimeSpan Distance { get; set; }

    public bool IsEnabled => Distance != TimeSpan.Zero;

    public string GetTargetNowUTCEpochMillisecondsString() =>
        Math.Floor((World.Clock.UtcNow + Distance - DateTime.UnixEpoch).TotalMilliseconds).ToString(CultureInfo.InvariantCulture);
}
