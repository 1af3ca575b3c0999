using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The configuration for the gallery's templates, which in the game comes from the server.</summary>
internal static class TemplateSamples
{
    private const int PhaseSeconds = 8;

    /// <param name="now">The start of the sample event.</param>
    public static Data Write(DateTime now)
    {
        var data = new Data { SetupFailed = static (_, _) => { } };
        foreach (var field in data.Shape.Fields.Where(field => field.Required))
            data[field.Member] = Activator.CreateInstance(typeof(Data).GetProperty(field.Member)!.PropertyType);

        foreach (var picture in new[] { "packs/first_lantern", "packs/moth_masquerade", "packs/tide_festival", "icons/gem", "icons/gold",
            "icons/ticket", "icons/gift" })
            data.Assets[picture] = new() { AssetId = picture, AssetPath = $"pictures/{picture}" };
        foreach (var template in new[] { "poster", "parcel", "parcels", "calendar", "links", "act", "letter", "playbill", "lobby", "stop" })
            data.Assets[template] = new() { AssetId = template, AssetPath = $"templates/samples/{template}" };

        Posters(data);
        NestedTemplates(data);
        Calendar(data, now);
        Links(data);
        MixedLists(data);
        Carousels(data);
        Stops(data);
        data.Setup();
        return data;
    }

    public static Player PlayerOfLevel(int level)
    {
        var now = DateTimeUTC.FromDateTime(DateTime.UtcNow);
        return new()
        {
            BasicInfo = new("reader", "Juniper", now, 1, 1, "", "", false),
            Stats = new(level, 0, 0, 0, 0, 0, 0, 0),
            Currencies = new() { ["xp"] = new("xp", 0, 0, 0) },
        };
    }

    private static void Posters(Data data)
    {
        Template(data, "lantern", ("title", "First lantern"), ("text", "Light enough for {0}, and a match to spare."), ("price", "1,200"),
            ("picture", "packs/first_lantern"),
            ("rarity", "1"), ("letters", "#ffe88a, #ffe88a, #e08a1e, #f2503a"), ("cloth", "#e08a1e"), ("star", "<\"x\": 118, \"y\": 76, \"roll\": 12>"),
            ("sold", "120"), ("stock", "400"));
        Template(data, "moth", ("title", "Moth masquerade"), ("text", "Nobody knows {0} behind this one."), ("price", "48,000"),
            ("picture", "packs/moth_masquerade"),
            ("rarity", "5"), ("letters", "#f3dcff, #f3dcff, #8a46e0, #c98bff"), ("cloth", "#8a46e0"),
            ("star", "<\"x\": -118, \"y\": 76, \"scale\": 1.5, \"roll\": -30>"), ("sold", "390"), ("stock", "400"));
        Template(data, "tide", ("title", "Tide festival"), ("text", "Not even {0} has ever been this wet."), ("price", "9,600"),
            ("picture", "packs/tide_festival"),
            ("rarity", "3"), ("letters", "#d8fbff, #d8fbff, #1f93f0, #6fd8ff"), ("cloth", "#1f93f0"), ("star", "<\"x\": 118, \"y\": -10, \"scale_x\": 2>"),
            ("sold", "10"), ("stock", "400"));
        // The name for {0} is looked up in another table.
        data.Settings.XpCurrencyId = "xp";
        data.Currencies["keeper"] = new() { CurrencyId = "keeper", Display = new() { Value = "the lamplighter" } };
        foreach (var poster in new[] { "lantern", "moth", "tide" })
        {
            data.Templates[poster].Find(word => word.SymbolId == "text")!.FormatStringValues = [["Currencies", "keeper", "Display"]];
            Prefab(data, poster, "poster", [poster], (TemplateSymbolType.Sprite, data.Templates[poster].Find(word => word.SymbolId == "picture")!.Replacement));
        }
    }

    private static void NestedTemplates(Data data)
    {
        foreach (var (id, name, amount, price) in new[] { ("gem", "Gems", "12", "30"), ("gold", "Gold", "4,000", "5"), ("ticket", "Tickets", "3", "18") })
        {
            Template(data, id, ("name", name), ("amount", amount), ("price", price), ("picture", $"icons/{id}"));
            Prefab(data, id, "parcel", [id], (TemplateSymbolType.Sprite, $"icons/{id}"));
        }
        Template(data, "small", ("first", "12"), ("second", "5"), ("best", "ticket"));
        Template(data, "large", ("first", "30"), ("second", "18"), ("best", "gem"));
        data.Templates["small"].Add(new("parcels", "") { ListReplacement = ["gold"] });
        data.Templates["large"].Add(new("parcels", "") { ListReplacement = ["gem", "gold", "ticket"] });
        foreach (var list in new[] { "small", "large" })
            Prefab(data, list, "parcels", [list], (TemplateSymbolType.TemplatePrefab, "gem"), (TemplateSymbolType.TemplatePrefab, "gold"),
                (TemplateSymbolType.TemplatePrefab, "ticket"));
    }

    private static void Calendar(Data data, DateTime now)
    {
        DateTimeUTC At(int phase) => DateTimeUTC.FromDateTime(now.AddSeconds(phase * PhaseSeconds));
        data.Events["matinee"] = new("matinee", At(0), At(1), At(2), At(3), 4 * PhaseSeconds, "");
        data.Gates2 = new() { ["stagehand"] = new() { Rank = new() { Unlock = 3 } }, ["matinee"] = new() { Event = new(["matinee"], EventPhases.Main) } };
        Template(data, "calendar", ("event", "matinee"), ("gate", "stagehand"), ("rain", ""),
            ("premiere", $"{now.AddDays(2).AddHours(5).UnixMilliseconds}"));
        Prefab(data, "calendar", "calendar", ["calendar"]);
        Template(data, "rain", ("rain", "YES"));
        Prefab(data, "calendar_in_rain", "calendar", ["calendar", "rain"]);
    }

    private static void Links(Data data)
    {
        data.SocialLinks["fan_club"] = new()
        {
            SocialLinkId = "fan_club",
            Display = new() { Value = "The fan club" },
            Url = "https://vantorial.example/club",
            CurrencyId = ""
        };
        Template(data, "links", ("page", "https://vantorial.example/news"), ("short", "www.vantorial.example"), ("program", "file:///bin/true"),
            ("club", "fan_club"));
        Prefab(data, "links", "links", ["links"]);
    }

    private static void MixedLists(Data data)
    {
        var rows = new List<string>();
        void Row(string asset, string title, string text = "", Gate2? gate = null)
        {
            var id = $"playbill_{rows.Count}";
            rows.Add(id);
            Template(data, id, ("title", title), ("text", text), ("music", "matinee"));
            Prefab(data, id, asset, [id]);
            data.TemplatePrefabs[id].Gate2 = gate;
        }

        Row("act", "Tonight");
        foreach (var (number, act) in new[] { "The Spice Thief", "Low Water", "The Last Lantern", "Moths" }.Index())
        {
            Row("act", $"Act {number + 1}: {act}");
            Row("letter", "From the prompter", "Whoever forgets a line may hum. The orchestra has promised to look the other way, and the moon is only paper.");
            Row("letter", "Now on stage", "This row is here while the matinee lasts.", new() { Event = new(["matinee"], EventPhases.Main) });
            Row("letter", "From the cellar", $"Rank {number + 1} may see the machinery.", new() { Rank = new() { Unlock = number + 1 } });
            Row("letter", "Lost", "One glove, left.");
        }
        Template(data, "playbill", ("head", $"<{rows[0]}>"), ("turns", $"<{string.Join(',', rows[1..])}>"), ("spacing", "6"), ("gates", "matinee"));
        Prefab(data, "playbill", "playbill", ["playbill"], [.. rows.Select(id => (TemplateSymbolType.TemplatePrefab, id))]);
    }

    private static void Carousels(Data data)
    {
        Template(data, "lobby", ("posters", "<lantern,moth,tide>"), ("seconds", "3"),
            ("first", "Paper burns, but stories don't."), ("second", "A gem is glass with a temper."), ("third", "Who cut the moon out of the sky?"));
        Prefab(data, "lobby", "lobby", ["lobby"], (TemplateSymbolType.TemplatePrefab, "lantern"), (TemplateSymbolType.TemplatePrefab, "moth"),
            (TemplateSymbolType.TemplatePrefab, "tide"));
    }

    private static void Stops(Data data)
    {
        foreach (var (id, title, text) in new[]
        {
            ("mill", "Windmill", "It grinds clouds. The flour is very light."), ("tower", "Tower", "The princess is out. She went to save somebody."),
            ("bridge", "Windmill Bridge", "A piece of it is missing. The cut is very clean."), ("boat", "Ferry", "Paper floats, if one is quick."),
            ("tent", "The grey tent", "Somebody is sharpening scissors in there."),
        })
        {
            Template(data, id, ("title", title), ("text", text));
            data.Missions[id] = new() { MissionId = id, PopoverAssetId = "stop", PopoverTemplateIds = [id] };
        }
    }

    private static void Template(Data data, string id, params (string Symbol, string Text)[] symbols) =>
        data.Templates[id] = [.. symbols.Select(symbol => new TemplateReplacement(symbol.Symbol, symbol.Text))];

    private static void Prefab(Data data, string id, string assetId, List<string> templates, params (TemplateSymbolType Type, string Id)[] needs) =>
        data.TemplatePrefabs[id] = new(assetId, templates) { TemplatePrefetch = [.. needs.Select(need => new TemplatePrefetch(need.Type, need.Id))] };
}
