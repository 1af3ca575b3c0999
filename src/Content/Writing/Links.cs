using System.Collections;
using QV.Config;
using QV.Server;
using QV.Wire;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds ids without a record, and assets without a file. <see cref="LinkedTables"/> knows which members hold ids.</summary>
internal static class Links
{
    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        foreach (var (place, record) in Members.Walk(data).Concat(Members.Walk(rules, nameof(Rules))))
        {
            // Conditions that test the game itself, also with ids that don't exist.
            if (place.StartsWith(nameof(data.Gates2), StringComparison.Ordinal)) continue;
            // Records of test buckets can need each other, so they are checked where they replace others.
            if (place.StartsWith(nameof(data.TestBuckets), StringComparison.Ordinal) && record is not TestBucket) continue;
            foreach (var field in record.Shape.Fields)
                foreach (var (index, id) in Ids(record[field.Member]))
                {
                    var ofEnemies = place.StartsWith(nameof(data.EnemySkills), StringComparison.Ordinal);
                    if (LinkedTables.Find(record, field.Member, index, ofEnemies) is not { } name) continue;
                    var table = (IDictionary?)(Data.StaticShape.Fields.Any(other => other.Member == name) ? data[name] : rules[name]);
                    if (table?.Contains(id) != true)
                        yield return $"{place}.{field.Member}: there is no \"{id}\" in {name}{Guess.For($"{id}", table?.Keys.OfType<string>() ?? [])}";
                }
        }
        foreach (var problem in CheckKeys(data, rules).Concat(CheckLeagues(data, rules))) yield return problem;
        foreach (var key in data.Board.ComboTexts)
            if (data.LocalizationData?.Strings.ContainsKey(key) != true) yield return $"Board.ComboTexts: there is no text \"{key}\"";
        foreach (var (id, callout) in data.CalloutVfx)
            if (!data.Assets.ContainsKey(callout.Vfx)) yield return $"CalloutVfx[{id}].Vfx: there is no \"{callout.Vfx}\" in Assets";
    }

    private static IEnumerable<string> CheckKeys(Data data, Rules rules)
    {
        foreach (var (name, tables) in LinkedTables.TablesOfKeys)
        {
            var known = tables.SelectMany(table => ((IDictionary?)data[table])?.Keys.Cast<string>() ?? []).ToHashSet();
            foreach (var key in ((IDictionary)rules[name]!).Keys.Cast<string>())
                if (!known.Contains(key)) yield return $"Rules.{name}: there is no \"{key}\" in {string.Join(" or ", tables)}{Guess.For(key, known)}";
        }
    }

    /// <summary>Finds records whose id differs from their key. Some code looks for the key, and some for the id.</summary>
    public static IEnumerable<string> CheckOwnIds(Data data)
    {
        foreach (var (place, record) in Members.Walk(data))
            foreach (var field in record.Shape.Fields)
            {
                if (record[field.Member] is not IDictionary table) continue;
                foreach (var key in table.Keys.OfType<string>())
                    if (table[key] is Record item && MemberOfOwnId(item) is { } member && item[member] is string id && id != key)
                        yield return $"{place}{(place == "" ? "" : ".")}{field.Member}[{key}].{member}: it is \"{id}\", not the key";
            }
    }

    /// <summary>Returns the member that contains the record's own id, such as StoreId of a Store, or OfferId of a GemOffer.</summary>
    private static string? MemberOfOwnId(Record record) =>
        record.Shape.Fields.FirstOrDefault(field =>
            field.Member != "Id" && $"{record.GetType().Name}Id".EndsWith(field.Member, StringComparison.Ordinal))?.Member;

    /// <summary>Finds leagues that a leaderboard or its rules name, but that it doesn't have, and leagues without a usual score.</summary>
    private static IEnumerable<string> CheckLeagues(Data data, Rules rules)
    {
        foreach (var (board, record) in data.Leaderboards.Select(static entry => (entry.Key, (Record)entry.Value))
            .Concat(data.GuildLeaderboards.Select(static entry => (entry.Key, (Record)entry.Value))))
        {
            List<string> known = [.. ((IDictionary?)record[nameof(Leaderboard.Leagues)])?.Keys.Cast<string>() ?? []];
            var top = (string?)record[nameof(Leaderboard.TopLeagueId)];
            var scores = rules.Leaderboards.GetValueOrDefault(board)?.UsualScores;
            foreach (var (place, ids) in new[] { ($"Leaderboards[{board}].TopLeagueId", new[] { top ?? "" }.Where(static id => id != "")),
                ($"Rules.Leaderboards[{board}].UsualScores", scores?.Keys ?? (IEnumerable<string>)[]) })
                foreach (var id in ids.Except(known)) yield return $"{place}: there is no \"{id}\" in its leagues{Guess.For(id, known)}";
            if (scores is null) continue;
            foreach (var league in known.Except(scores.Keys)) yield return $"Rules.Leaderboards[{board}].UsualScores: there is none for \"{league}\"";
        }
    }

    /// <summary>Finds assets without a file. Skips those in bundles.</summary>
    public static IEnumerable<string> CheckFiles(Data data)
    {
        using var assets = new Assets();
        var files = data.Assets.Select(static asset => ($"Assets[{asset.Key}]", asset.Value.BundleId, asset.Value.GetAssetPath()))
            .Concat(data.EnvironmentAssets.Select(static asset => ($"EnvironmentAssets[{asset.Key}]", asset.Value.BundleId, asset.Value.AssetPath)))
            .Concat(data.MusicAssets.Select(static asset => ($"MusicAssets[{asset.Key}]", asset.Value.BundleId, asset.Value.AssetPath)))
            .Concat(data.SoundAssets.Select(static asset => ($"SoundAssets[{asset.Key}]", asset.Value.BundleId, asset.Value.AssetPath)));
        foreach (var (place, bundle, path) in files)
            if (string.IsNullOrEmpty(bundle) && !IsThere(path)) yield return $"{place}: there is no {path} in content/";
        foreach (var (id, art) in data.HeroAssets)
        {
            string[] paths =
                [art.GetAnimAssetPath(), art.GetPortraitAssetPath(), art.GetCardAssetPath(), art.GetBurnAssetPath(), art.GetAmbientFxAssetPath()];
            foreach (var path in paths)
                if (path != "" && string.IsNullOrEmpty(art.BundleId) && !IsThere(path)) yield return $"HeroAssets[{id}]: there is no {path} in content/";
            // A figure's SVG can't serve as a portrait, since all its parts and faces overlap.
            foreach (var path in (string[])[art.GetPortraitAssetPath(), art.GetCardAssetPath()])
                if (path.EndsWith("/figure", StringComparison.Ordinal)) yield return $"HeroAssets[{id}]: {path} is a figure taken apart, not a picture of it";
            if (art.GetBurnAssetPath() is var burn && (burn == art.GetPortraitAssetPath() || burn == art.GetCardAssetPath()))
                yield return $"HeroAssets[{id}]: {burn} can't tell how it burns";
        }

        // A figure is a folder; all other assets are files.
        bool IsThere(string path)
        {
            var full = Path.Combine(assets.Folder, path);
            var folder = Path.GetDirectoryName(full)!;
            return Directory.Exists(full) || (Directory.Exists(folder) && Directory.EnumerateFiles(folder, $"{Path.GetFileName(full)}.*").Any());
        }
    }

    /// <summary>Returns the ids that a member holds, with their places in its list.</summary>
    private static IEnumerable<(int Index, object Id)> Ids(object? value) => value switch
    {
        // Triggers for the absence of a type prefix it with a minus.
        string id => id.TrimStart('-') is { Length: > 0 } plain ? [(0, plain)] : [],
        // A hero type or a grade.
        int id and not 0 => [(0, id)],
        IEnumerable<string> ids => ids.Index().Where(static item => item.Item.Length > 0).Select(static item => (item.Index, (object)item.Item)),
        _ => [],
    };
}
