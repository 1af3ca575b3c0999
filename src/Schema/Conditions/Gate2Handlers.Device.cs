using System.Globalization;
using QV.Config;

namespace QV;

/// <summary>Conditions on the device. They only know mobile platforms, so the desktop counts as one of them.</summary>
public static partial class Gate2Handlers
{
    private const ClientOriginatingStore OurStore = ClientOriginatingStore.Google;

    private static readonly Version PlatformVersion = new(13, 0, 0);

    private static bool HandleGate(ClientVersionGate gate, in GateContext ctx)
    {
        var version = ctx.Player.ClientVersion;
        return (gate.Lt is not { } below || version < ParseVersion(below)) && (gate.Gte is not { } least || version >= ParseVersion(least));
    }

    private static bool HandleGate(PlatformGate gate) =>
        gate.Platform != ClientPlatform.iOS
        && (gate.Lt is not { } below || PlatformVersion < ParseLoosely(below)) && (gate.Gte is not { } least || PlatformVersion >= ParseLoosely(least));

    private static bool HandleGate(LanguageGate gate, in GateContext ctx) => gate.Lang.Contains(ctx.Player.Language ?? ctx.Data.Context.Language);

    private static bool HandleGate(OriginatingStoreGate gate) => gate.Store == OurStore;

    /// <summary>The game has no advertising tracking, so there is never a consent prompt.</summary>
    private static bool HandleGate(AdvertisingIdGate gate) => gate.Condition != AdvertisingIdCondition.PromptAvailable;

    private static bool HandleGate(TestBucketGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
            if (ctx.Player.TestBuckets?.Contains(id) ?? false) return true;
        return false;
    }

    /// <summary>Parses a version. "10" means 10.0.0; anything after the third number is ignored.</summary>
    private static Version ParseLoosely(string text)
    {
        Span<int> numbers = stackalloc int[3];
        var parts = text.Split('.');
        for (var i = 0; i < Math.Min(parts.Length, numbers.Length); i++)
            if (!int.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[i]))
                throw new UnreadableGateException($"\"{text}\" is not a version; 10 and 8.1.2 are some");
        return new(numbers[0], numbers[1], numbers[2]);
    }
}
