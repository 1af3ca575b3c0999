using QV.Config;

namespace QV.Content;

/// <summary>Finds missing records that every player needs, whatever else the content has.</summary>
internal static class BasicsCheck
{
    public static IEnumerable<string> Check(Data data)
    {
        if (data.PlayerLevelCurve.Count == 0) yield return "PlayerLevelCurve: players need a rank";
        if (!data.FlyoffFormats.ContainsKey(FlyoffFormat.DefaultKey)) yield return $"FlyoffFormats: battles need \"{FlyoffFormat.DefaultKey}\"";
        if (data.GuildSettings.MaxChatDisplayHistory < 0) yield return "GuildSettings.MaxChatDisplayHistory: it must not be negative";
        if (data.MessageCenterSettings is { Enabled: true, SectionBannerPrefabId: "" }) yield return "MessageCenterSettings.SectionBannerPrefabId: the news need a banner";
        foreach (var (id, cache) in data.AssetCaches)
            if (cache.CacheDepth < 0) yield return $"AssetCaches[{id}].CacheDepth: it must not be negative";
        foreach (var (member, id) in new[] { (nameof(Settings.GoldCurrencyId), data.Settings.GoldCurrencyId), (nameof(Settings.HonorPointsCurrencyId), data.Settings.HonorPointsCurrencyId) })
            if (id == "") yield return $"Settings.{member}: lists and prices need this currency";
    }
}
