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
        if (data.MessageCenterSettings is { Enabled: true, SectionBannerPrefabId: "" })
            yield return "MessageCenterSettings.SectionBannerPrefabId: the news need a banner";
        foreach (var (id, cache) in data.AssetCaches)
            if (cache.CacheDepth < 0) yield return $"AssetCaches[{id}].CacheDepth: it must not be negative";
        if (data.Settings.GoldCurrencyId == "") yield return $"Settings.{nameof(Settings.GoldCurrencyId)}: lists and prices need this currency";
        if (data.Settings.HonorPointsCurrencyId == "")
            yield return $"Settings.{nameof(Settings.HonorPointsCurrencyId)}: lists and prices need this currency";
    }
}
