using System.Globalization;
using System.Net;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Http;

namespace QV.Server;

/// <summary>
/// Shows developers what games report: the newest events, all kinds with their numbers, and what other companies would have got.
/// </summary>
internal static partial class EventsPage
{
    private const int Rows = 200;

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private const string Head = """
        <!doctype html><html lang="en"><meta charset="utf-8"><title>Events</title>
        <style>
        body { margin: 0; font: 14px/1.4 system-ui, sans-serif; color: #222; background: #f4f1ea }
        header { position: sticky; top: 0; display: flex; gap: 1.5em; align-items: center; padding: .7em 1.5em; color: #bfe5e0; background: #123c45 }
        header a { color: inherit; text-decoration: none } header a.now { color: #fff; border-bottom: 2px solid #ffc23c }
        form { margin-left: auto } input { width: 9em; margin: 0 .8em 0 .2em; padding: .2em .4em; border: 0; border-radius: 3px }
        table { width: 100%; margin-bottom: 2em; border-collapse: collapse; background: #fff } tr:hover td { background: #fdf6df }
        td, th { padding: .35em 1.5em; text-align: left; vertical-align: top; border-bottom: 1px solid #e5e0d5 } th { color: #777; font-weight: 500 }
        .time { width: 1%; white-space: nowrap; color: #777 } summary { cursor: pointer } td a { color: #17697a }
        pre { margin: .3em 0; padding: .6em; white-space: pre-wrap; overflow-wrap: anywhere; background: #f4f1ea }
        .unused td { color: #aaa } .wrong { color: #b00 }
        </style>
        """;

    /// <summary>Adds new events to the top of the list.</summary>
    private const string Script = """
        <script>
        setInterval(async () => {
            const list = document.querySelector('tbody'), address = new URL(location);
            address.searchParams.set('after', list.rows[0]?.id ?? 0);
            const answer = await fetch(address);
            if (answer.ok) list.insertAdjacentHTML('afterbegin', await answer.text());
        }, 2000);
        </script>
        """;

    public static string Write(ReportStore store, IQueryCollection query) => query["view"].ToString() switch
    {
        "catalogue" => $"{Begin("catalogue")}{WriteCatalogue(store)}",
        "outside" => $"{Begin("outside")}{WriteOutside(store)}",
        "sdk" => $"{Begin("sdk")}{WriteSdk(store)}",
        _ when query.ContainsKey("after") => WriteEvents(store, query),
        _ => $"{Begin("", WriteFilters(query))}<table><thead><tr><th>Received<th>Happened<th>Event<th>Of<tbody>{WriteEvents(store, query)}</table>{Script}",
    };

    private static string Begin(string view, string filters = "")
    {
        var links = from link in new[] { ("", "Now"), ("catalogue", "Catalogue"), ("outside", "Outside"), ("sdk", "SDK") }
                    select $"<a href=\"?view={link.Item1}\"{(link.Item1 == view ? " class=now" : "")}>{link.Item2}</a>";
        return $"{Head}<header>{string.Concat(links)}{filters}</header>";
    }

    private static string WriteFilters(IQueryCollection query)
    {
        var fields = from filter in new[] { ("player", "Player"), ("launch", "Launch"), ("kind", "Kind"), ("text", "Text") }
                     select $"{filter.Item2} <input name={filter.Item1} value=\"{Encode(query[filter.Item1].ToString())}\">";
        return $"<form>{string.Concat(fields)}<button>Filter</button></form>";
    }

    private static string WriteEvents(ReportStore store, IQueryCollection query)
    {
        _ = long.TryParse(query["after"], CultureInfo.InvariantCulture, out var after);
        var (conditions, values) = (new List<string> { "id > ?1" }, new List<object> { after });
        Filter("player", "key = ?");
        Filter("launch", "key = ?");
        Filter("kind", "schema || ' ' || category || ' ' || name IN (SELECT value FROM json_each(?))", text => FindKinds(store, text));
        // Faster than instr(), which compares at each character.
        Filter("text", @"json LIKE ? ESCAPE '\'", static text => $"%{LikeSign().Replace(text, @"\$0")}%");
        var rows =
            store.Query(
                $"SELECT id, received, happened, schema, category, name, key, json, problem FROM events WHERE {string.Join(" AND ", conditions)} ORDER BY id "
                    + $"DESC LIMIT {Rows}",
                [.. values]);
        return string.Concat(rows.Select(static row => $"<tr id={row[0]}>{TimeCell(row[1])}{TimeCell(row[2])}"
            + $"{Details(NameOf(new(row[3], row[4], row[5])), row[7], row[8])}<td><a href=\"?player={Uri.EscapeDataString(row[6])}\">{Encode(row[6])}</a>"));

        void Filter(string name, string condition, Func<string, string>? convert = null)
        {
            if (query[name].ToString() is not { Length: > 0 } value) return;
            values.Add(convert is null ? value : convert(value));
            conditions.Add(condition.Replace("?", $"?{values.Count}", StringComparison.Ordinal));
        }
    }

    /// <summary>Returns the kinds whose record or name contains a text, as JSON.</summary>
    private static string FindKinds(ReportStore store, string text) => JsonSerializer.Serialize(
        from row in store.Query("SELECT schema, category, name FROM counts")
        let kind = new EventKind(row[0], row[1], row[2])
        where $"{NameOf(kind)} {kind.Category} {kind.Name}".Contains(text, StringComparison.OrdinalIgnoreCase)
        select $"{kind}");

    private static string WriteCatalogue(ReportStore store)
    {
        var seen = store.Query("SELECT schema, category, name, count, last FROM counts").ToDictionary(static row => new EventKind(row[0], row[1], row[2]),
            static row => (Count: row[3], Last: row[4]));
        var rows =
            from kind in EventCatalogue.Names.Keys.Union(seen.Keys)
            let isUsed = !EventCatalogue.Names.TryGetValue(kind, out var known) || known.IsUsed
            let count = seen.GetValueOrDefault(kind, ("0", ""))
            orderby seen.ContainsKey(kind), !isUsed, kind.Schema, kind.Category, kind.Name
            select $"<tr{(isUsed ? "" : " class=unused")}>{Cell(NameOf(kind))}{Cell($"{kind.Category} / {kind.Name}")}{Cell(kind.Schema)}{Cell(count.Item1)}"
                + $"{TimeCell(count.Item2)}";
        return $"<table><tr><th>Event<th>Category and name<th>Schema<th>Number<th>Last{string.Concat(rows)}</table>";
    }

    private static string WriteOutside(ReportStore store)
    {
        var rows = store.Query($"SELECT received, company, json, coalesce(json ->> 'name', '') FROM outside ORDER BY id DESC LIMIT {Rows}")
            .Select(static row => $"<tr>{TimeCell(row[0])}{Cell(row[1])}{Details(row[3], row[2])}");
        return $"<table><tr><th>Received<th>Company<th>Event{string.Concat(rows)}</table>";
    }

    /// <summary>What the maker's SDK reports besides events.</summary>
    private static string WriteSdk(ReportStore store)
    {
        var devices = store.Query($"SELECT received, first, launches, player, id, json FROM devices ORDER BY received DESC LIMIT {Rows}")
            .Select(static row => $"<tr>{TimeCell(row[0])}{TimeCell(row[1])}{Cell(row[2])}{Cell(row[3])}{Details(row[4], row[5])}");
        var purchases = store.Query($"SELECT received, player, product, id FROM purchases ORDER BY received DESC LIMIT {Rows}")
            .Select(static row => $"<tr>{TimeCell(row[0])}{Cell(row[1])}{Cell(row[2])}{Cell(row[3])}");
        return $"<table><tr><th>Last seen<th>First launch<th>Launches<th>Player<th>Device{string.Concat(devices)}</table>"
            + $"<table><tr><th>Received<th>Player<th>Product<th>Transaction{string.Concat(purchases)}</table>";
    }

    private static string NameOf(EventKind kind) => EventCatalogue.Names.TryGetValue(kind, out var known) ? known.Name : $"{kind.Category} {kind.Name}";

    private static string Time(string seconds) =>
        double.TryParse(seconds, CultureInfo.InvariantCulture, out var value) && value is > 0 and < 1e11
            ? DateTime.UnixEpoch.AddSeconds(value).ToString("u", CultureInfo.InvariantCulture)
            : "";

    private static string TimeCell(string seconds) => $"<td class=time>{Time(seconds)}";

    /// <summary>Shows a name, and the JSON after a click.</summary>
    private static string Details(string name, string json, string problem = "") =>
        $"<td><details><summary>{Encode(name)}{(problem == "" ? "" : $" <span class=wrong>{Encode(problem)}</span>")}</summary>"
            + $"<pre>{Explain(Encode(Indent(json)))}</pre></details>";

    /// <summary>Shows the meaning of a short key while the mouse is on it.</summary>
    private static string Explain(string encoded) => KeyAtStart().Replace(encoded, static found =>
        EventKeys.MeaningOf(found.Groups[1].Value) is { } meaning ? $"<abbr title=\"{Encode(meaning)}\">{found.Groups[1].Value}</abbr>" : found.Value);

    [GeneratedRegex("(?<=^  &quot;)(\\w+)(?=&quot;:)", RegexOptions.Multiline)]
    private static partial Regex KeyAtStart();

    /// <summary>The characters with a meaning in a LIKE pattern.</summary>
    [GeneratedRegex(@"[%_\\]")]
    private static partial Regex LikeSign();

    private static string Indent(string json)
    {
        using var document = JsonDocument.Parse(json);
        try { return JsonSerializer.Serialize(document, Readable); }
        // Half of a surrogate pair is valid JSON, but no text.
        catch (JsonException) { return json; }
    }

    private static string Encode(string text) => WebUtility.HtmlEncode(text);

    private static string Cell(string text) => $"<td>{Encode(text)}";
}
