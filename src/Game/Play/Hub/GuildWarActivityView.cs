using QV.Config;

namespace QV;

/// <summary>A season of wars between guilds.</summary>
public sealed class GuildWarActivityView() : ActivityView<GuildWarActivity>("guildwar")
{
    protected override Scene Destination => Scene.GuildWarOverview;
    protected override LocalizedString ClosedText => ActivityMapController.ACTIVITY_MAP_WAR_CLOSED;
    protected override string IdOf(GuildWarActivity model) => model.GuildWarActivityId;
    protected override string DisplayOf(GuildWarActivity model) => $"{model.Display}";
    protected override Gate2? GateOf(GuildWarActivity model) => GateFor(model);

    /// <summary>Hidden from players whose rank is too low for guilds.</summary>
    internal static Gate2 GateFor(GuildWarActivity activity)
    {
        var rank = ConfigManager.Data.GuildSettings.UnlockRank;
        return Gate2Helpers.AndGate(new() { Rank = new() { Show = rank, Unlock = rank } }, new() { Event = new(activity.EventIds, activity.EventPhases) });
    }
}
