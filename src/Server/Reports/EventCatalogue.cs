using System.Text.Json;
using QV.AnalyticsEvents;
using QV.Wire;

namespace QV.Server;

/// <summary>The kinds of events that games report, from the records of the schema.</summary>
internal static class EventCatalogue
{
    private const string MainSchema = "com.quorvik.vantorial";

    /// <summary>The events of the maker's SDK, which have no records.</summary>
    public const string SdkSchema = $"{MainSchema}.sdk";

    /// <summary>The events of guild wars. Their key is the match.</summary>
    public const string GuildWarSchema = $"{MainSchema}.guildwar";

    /// <summary>The members that the client adds to each event.</summary>
    private static readonly HashSet<string> Dimensions = ["cd01", "v", "sv", "av", "aid", "uid", "did", "cts", "dos", "dov", "dma", "dmo", "adi", "seq"];

    /// <summary>Records that no version of the game reports.</summary>
    private static readonly HashSet<Type> Unused =
        [typeof(AppFreshInstall), typeof(AppLaunch), typeof(FriendWakeup), typeof(PlayerRelicBreakdown), typeof(PlayerSkipBox), typeof(PvPRevengeListView)];

    public static IReadOnlyDictionary<EventKind, (string Name, bool IsUsed)> Names { get; } =
        Records().ToDictionary(static found => found.Kind, static found => (found.Type.Name, !Unused.Contains(found.Type)));

    private static readonly Dictionary<EventKind, Dictionary<string, TType>> Members = Records().ToDictionary(static found => found.Kind, static found =>
        ((Record)Activator.CreateInstance(found.Type)!).Shape.Fields.ToDictionary(static field => field.Wire, static field => field.Kind));

    /// <summary>Whether events of a schema belong to a player.</summary>
    public static bool IsOfPlayer(string schema) => schema is MainSchema or SdkSchema;

    /// <summary>Compares an event with its record. Returns what is wrong, or an empty text.</summary>
    public static string Check(EventKind kind, JsonElement reported)
    {
        if (kind.Schema == SdkSchema) return "";
        if (!Members.TryGetValue(kind, out var members)) return "unknown kind";
        var problems =
            from member in reported.EnumerateObject()
            where !Dimensions.Contains(member.Name)
            let problem = !members.TryGetValue(member.Name, out var type) ? "unknown"
                : member.Value.ValueKind == (type == TType.String ? JsonValueKind.String : JsonValueKind.Number) ? null
                : "wrong type"
            where problem is not null
            select $"{member.Name}: {problem}";
        return string.Join(", ", problems);
    }

    private static IEnumerable<(EventKind Kind, Type Type)> Records() =>
        from type in typeof(AppLaunch).Assembly.GetTypes()
        where type is { IsAbstract: false, Namespace: not null } && type.IsSubclassOf(typeof(Record))
            && type.Namespace.StartsWith(typeof(AppLaunch).Namespace!, StringComparison.Ordinal)
        let record = (Record)Activator.CreateInstance(type)!
        let schema = type.Namespace == typeof(AppLaunch).Namespace ? MainSchema : $"{MainSchema}.{type.Namespace!.Split('.')[^1].ToLowerInvariant()}"
        select (new EventKind(schema, (string)record["Ec"]!, (string)record["En"]!), type);
}
