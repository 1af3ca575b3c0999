using System.Globalization;
using System.Text;
using QV.Profile;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

public sealed partial class ThriftServer
{
    /// <summary>The maximum number of characters per console message.</summary>
    private const int TraceStringBatch = 15000;

    /// <summary>Profiles from this size in bytes are written to files.</summary>
    private const int LargeProfile = 75001;

    [PlayerPref(Default = 0)] public const string LargeProfilesKey = "includeLargeProfilesInLog";

    private static readonly HashSet<string> SecretHeaders = new(StringComparer.OrdinalIgnoreCase) { "Authorization", "Cookie", "SET-COOKIE" };

    /// <summary>Sign-ins contain credentials and are never traced.</summary>
    public static bool ShouldTrace(Request request) => request is { Trace: TraceLevel.None, Authing: false };

    private static string RequestNumber(InternalAttempt attempt) =>
        attempt.Request.Request.MuteError ? "Mute" : attempt.AttemptNumber.ToString(CultureInfo.InvariantCulture);

    /// <summary>Logs an exchange in readable form, without secrets.</summary>
    public void LogTraceString(string title, IEnumerable<KeyValuePair<string, string>> headers, Record? record, Player? profile, Error? error)
    {
        string text;
        try { text = Describe(title, headers, record, profile, error); }
        catch (Exception failure) { text = $"Error building trace string: {failure}"; }

        Action<string> write = error is null ? World.Log.Info : error.ErrorReason == ErrorReason.LocalConfigNotCached ? World.Log.Warning : World.Log.Error;
        for (var position = 0; position < text.Length;)
        {
            var length = Math.Min(TraceStringBatch, text.Length - position);
            var lineEnd = position + length < text.Length ? text.LastIndexOf('\n', position + length - 1, length) - position : -1;
            var piece = text.Substring(position, lineEnd > 0 ? lineEnd : length);
            write(position == 0 ? piece : "   CONTINUED\n\n" + piece);
            position += lineEnd > 0 ? lineEnd + 1 : length;
        }
    }

    private string Describe(string title, IEnumerable<KeyValuePair<string, string>> headers, Record? record, Player? profile, Error? error)
    {
        var text = new StringBuilder(title).Append('\n');
        foreach (var (name, value) in headers)
            if (!SecretHeaders.Contains(name)) text.Append($"   {name}: {value}\n");
        if (record is not null) text.Append($"\nPayload:\n{Json(record)}\n");
        if (profile is not null)
        {
            var json = Json(profile);
            if (Settings.GetInt(LargeProfilesKey) != 0 || Encoding.UTF8.GetByteCount(json) < LargeProfile) text.Append($"\nProfile:\n{json}\n");
            else
                text.Append(WriteProfile(profile, json) is { } file
                    ? $"\nProfile data written to:{file}\n"
                    : "\nProfile data size exceeds 73.24219kb. (suppressed)\n");
        }
        if (error is not null) text.Append($"\nReason: {error.ErrorReason}\nDetails: {error.ErrorDetails}\n");
        return text.ToString();
    }

    private static string Json(Record record)
    {
        var json = new TSimpleJSONProtocol();
        record.Write(json);
        return Encoding.UTF8.GetString(json.Written);
    }

    private string? WriteProfile(Player profile, string json)
    {
        if (profile.BasicInfo?.GamerId is not { } gamer || gamer.AsSpan().ContainsAny(Path.GetInvalidFileNameChars())) return null;
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(World.Service<Device>().CacheFolder, "profiles")).FullName;
            var time = World.Clock.UtcNow.ToLocalTime().ToString("o", CultureInfo.InvariantCulture).Replace(":", "");
            var file = Path.Combine(folder, $"{gamer}-{time}.profile.json");
            File.WriteAllText(file, json);
            return file;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return null; }
    }
}
