using System.Globalization;
using System.Net;
using Microsoft.AspNetCore.Http;

namespace QV.Server;

/// <summary>
/// Shows developers what games report: the newest events, all kinds with their numbers, and what other companies would have got.
/// </summary>
internal static class EventsPage
{
    private const int Rows = 200;

    private const string Head = """
        <!doctype html><meta charset="utf-8"><title>Events</title>
        <style>
        body { font: 15px sans-serif; margin: 2em; color: #222 } a { margin-right: 1em } a.now { color: #222; font-weight: bold; text-decoration: none }
        table { border-collapse: collapse; margin-top: 1em }
        td, th { padding: .3em 1em .3em 0; text-align: left; vertical-align: top; border-bottom: 1px solid #ddd }
        summary { cursor: pointer } pre { white-space: pre-wrap; word-break: break-all; max-width: 70em }
        .unused { color: #999 } .wrong { color: #b00 } input { margin-right: 1em }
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
        _ => $"{Begin("")}{WriteFilters(query)}<table><thead><tr><th>Received<th>Happened<th>Event<th>Of<tbody>{WriteEvents(store, query)}</table>{Script}",
    };

    private static string Begin(string view)
    {
        var links = from link in new[] { ("", "Now"), ("catalogue", "Catalogue"), ("outside", "Outside"), ("sdk", "SDK") }
            select $"<a href=\"?view={link.Item1}\"{(link.Item1 == view ? " class=now" : "")}>{link.Item2}</a>";
        return $"{Head}{string.Concat(links)}";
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
        Filter("kind", "instr(lower(category || ' ' || name), lower(?)) > 0");
        Filter("text", "instr(json, ?) > 0");
        var rows =
            store.Query(
                $"SELECT id, received, happened, schema, category, name, key, json, problem FROM events WHERE {string.Join(" AND ", conditions)} ORDER BY id "
                    + $"DESC LIMIT {Rows}",
                [.. values]);
        return string.Concat(rows.Select(static row => $"<tr id={row[0]}>{Cell(Time(row[1]))}{Cell(Time(row[2]))}"
            + $"<td><details><summary>{Encode(NameOf(new(row[3], row[4], row[5])))}"
            + $"{(row[8] == "" ? "" : $" <span class=wrong>{Encode(row[8])}</span>")}</summary><pre>{Encode(row[7])}</pre></details>{Cell(row[6])}"));

        void Filter(string name, string condition)
        {
            if (query[name].ToString() is not { Length: > 0 } value) return;
            values.Add(value);
            conditions.Add(condition.Replace("?", $"?{values.Count}", StringComparison.Ordinal));
        }
    }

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
                + $"{Cell(Time(count.Item2))}";
        return $"<table><tr><th>Event<th>Category and name<th>Schema<th>Number<th>Last{string.Concat(rows)}</table>";
    }

    private static string WriteOutside(ReportStore store)
    {
        var rows = store.Query($"SELECT received, company, json FROM outside ORDER BY id DESC LIMIT {Rows}")
            .Select(static row => $"<tr>{Cell(Time(row[0]))}{Cell(row[1])}{Cell(row[2])}");
        return $"<table><tr><th>Received<th>Company<th>Content{string.Concat(rows)}</table>";
    }

    /// <summary>What the maker's SDK reports besides events.</summary>
    private static string WriteSdk(ReportStore store)
    {
        var devices = store.Query($"SELECT received, first, launches, player, id, json FROM devices ORDER BY received DESC LIMIT {Rows}")
            .Select(static row => $"<tr>{Cell(Time(row[0]))}{Cell(Time(row[1]))}{Cell(row[2])}{Cell(row[3])}"
                + $"<td><details><summary>{Encode(row[4])}</summary><pre>{Encode(row[5])}</pre></details>");
        var purchases = store.Query($"SELECT received, player, product, id FROM purchases ORDER BY received DESC LIMIT {Rows}")
            .Select(static row => $"<tr>{Cell(Time(row[0]))}{Cell(row[1])}{Cell(row[2])}{Cell(row[3])}");
        return $"<table><tr><th>Last seen<th>First launch<th>Launches<th>Player<th>Device{string.Concat(devices)}</table>"
            + $"<table><tr><th>Received<th>Player<th>Product<th>Transaction{string.Concat(purchases)}</table>";
    }

    private static string NameOf(EventKind kind) => EventCatalogue.Names.TryGetValue(kind, out var known) ? known.Name : $"{kind.Category} {kind.Name}";

    private static string Time(string seconds) =>
        double.TryParse(seconds, CultureInfo.InvariantCulture, out var value) && value is > 0 and < 1e11
            ? DateTime.UnixEpoch.AddSeconds(value).ToString("u", CultureInfo.InvariantCulture)
            : "";

    private static string Encode(string text) => WebUtility.HtmlEncode(text);

    private static string Cell(string text) => $"<td>{Encode(text)}";
}
