using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A guild's place in the standings of a season.</summary>
public sealed class GuildWarPlaceView : Component
{
    [Set] public required AsyncImage Emblem { get; init; }

    /// <summary>The banner of the group that the place belongs to.</summary>
    [Set] public required AsyncImage Banner { get; init; }

    [Set] public required Label PlaceText { get; init; }
    [Set] public required Label GuildName { get; init; }
    [Set] public required Label Trophies { get; init; }
    [Set] public Label? GuildTag { get; init; }

    /// <summary>The number of members.</summary>
    [Set] public Label? Members { get; init; }

    /// <param name="place">From 0; -1 for none.</param>
    /// <param name="info">Null hides the view. A score of -1 stands for none.</param>
    public void Setup(GuildWarActivity activity, int place, GuildLeaderboardPositionInfo? info)
    {
        Object.Active = info?.GuildInfo is not null;
        if (info?.GuildInfo is not { } guild) return;
        Emblem.ShowEmblem(guild);
        Banner.Setup(ConfigManager.Data.Assets.GetValueOrDefault(GuildWarUtils.RibbonAt(activity, place)?.GuildWarBannerAssetId ?? ""));
        PlaceText.Text = place < 0 ? "---" : Util.Format("{0:N0}", place + 1);
        GuildName.Text = guild.Display;
        Trophies.Text = info.Score < 0 ? "---" : Util.Format("{0:N0}", info.Score);
        if (GuildTag.IsAlive()) GuildTag.Text = $"[{guild.DisplayTag}]";
        if (Members.IsAlive()) Members.Text = Util.Format("{0:N0}/{1:N0}", guild.MemberCount, ConfigManager.Data.GuildSettings.MaxMemberCount);
    }
}
