using System.Collections;
using System.Globalization;
using QV.Config;
using Vantorial.Engine;
using World = QV.Config.World;

namespace QV;

/// <summary>A world as it is shown outside of its own map: how far the player is there, and whether it is open.</summary>
public sealed class WorldView : TemplateAssetView<World>, IStaticLocalizer
{
    private static readonly LocalizedString
        ACTIVITY_MAP_ENDS_FORMAT = LocalizedString.Create("ACTIVITY_MAP_ENDS_FORMAT", "Ends: {0}"),
        ACTIVITY_MAP_STARTS_FORMAT = LocalizedString.Create("ACTIVITY_MAP_STARTS_FORMAT", "Starts: {0}"),
        ACTIVITY_MAP_CAMPAIGN_CLOSED = LocalizedString.Create("ACTIVITY_MAP_CAMPAIGN_CLOSED", "Campaign Closed");

    private static readonly string[] Texts =
    [
        "world.display", "world.unlockrank", "world.stars.earned", "world.stars.total", "world.regions.total", "world.regions.completed", "world.missions.total",
        "world.missions.completed", "world.region.highest.display", "world.region.highest.missions.total", "world.region.highest.missions.completed",
        "world.vip.unlocklevel", "world.countdown.format",
    ];

    private static readonly string[] Flags =
    [
        "world.completed.visible", "world.rank.available", "world.rank.hidden", "world.rank.locked", "world.vip.available", "world.vip.hidden", "world.vip.locked",
        "world.phase.preview", "world.phase.main", "world.phase.recap", "world.phase.nonevent", "world.phase.active", "world.totem.hidden", "world.totem.active",
    ];

    private Routine? _refreshRoutine;

    private static Data Data => ConfigManager.Data;

    public override void Setup(World? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.WorldId;
        _refreshRoutine?.Stop();
        base.Setup(model, loader, withTemplates);
        if (model is not null && NextChange(model) is { } next) _refreshRoutine = StartRoutine(RefreshAt(next));
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var name in Texts) addImplicit(TemplateSymbolType.String, name);
        foreach (var name in Flags) addImplicit(TemplateSymbolType.Flag, name);
        addImplicit(TemplateSymbolType.DateTime, "world.countdown.datetime");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var (world, player) = (Model!, ProfileManager.Player!);
        var id = world.WorldId;
        var regions = Data.WorldRegionIdsLookup[id].RegionIds.ConvertAll(static region => Data.Regions[region]);
        var highest = Data.Regions[player.GetHighestUnlockedRegionId(id)];
        Text("display", world.Display.ToString());
        Count("stars.earned", regions.Sum(region => region.StarCount(player)));
        Count("stars.total", regions.Sum(static region => region.MaxStars));
        Count("regions.total", world.GetTotalRegionCount());
        Count("regions.completed", player.GetWorldCompletedRegionCount(id));
        Count("missions.total", world.GetTotalMissionCount());
        Count("missions.completed", player.GetWorldCompletedMissionCount(id));
        Text("region.highest.display", highest.Display.ToString());
        Count("region.highest.missions.total", highest.GetTotalMissionCount());
        Count("region.highest.missions.completed", player.GetRegionCompletedMissionCount(highest.RegionId));
        Flag("completed.visible", player.IsWorldCompleted(id));

        // A world for VIPs alone looks at their level where others look at the rank.
        var gate = world.Gate2 ?? new() { NoOp = new() };
        var (rank, vip, isExclusive, isActive) = (player.GetRankUnlockInfo(gate), player.GetVipLevelUnlockInfo(gate), UnlockUtils.IsVipExclusive(gate), player.VipInfo is { IsStatusActive: true });
        var isVip = vip.RankUnlock == RankUnlock.Available && isActive;
        var isAvailable = rank.RankUnlock == RankUnlock.Available && (!isExclusive || isVip);
        var (vipAvailable, vipHidden) = (!isExclusive || isVip, vip.RankUnlock == RankUnlock.Hidden);
        var rankHidden = rank.RankUnlock == RankUnlock.Hidden && (!isExclusive || vipHidden);
        Count("unlockrank", rank.Unlock);
        Flag("rank.available", isAvailable);
        Flag("rank.hidden", rankHidden);
        Flag("rank.locked", isExclusive ? !isVip : rank.RankUnlock == RankUnlock.Locked);
        Flag("vip.available", vipAvailable);
        Flag("vip.hidden", vipHidden);
        Flag("vip.locked", !vipAvailable && !vipHidden);
        Text("vip.unlocklevel", isExclusive && vip.Unlock >= 1 ? $"{vip.Unlock}" : "");

        var info = UnlockUtils.GetEventInfo(gate, unionPhases: false);
        var phase = info?.Phase;
        Flag("phase.preview", phase == EventPhase.Preview);
        Flag("phase.main", phase == EventPhase.Main);
        Flag("phase.recap", phase == EventPhase.Recap);
        Flag("phase.nonevent", phase == EventPhase.NonEvent);
        Flag("phase.active", info is not null);
        Text("countdown.format", phase switch
        {
            EventPhase.Main => $"{ACTIVITY_MAP_ENDS_FORMAT}",
            EventPhase.Preview => $"{ACTIVITY_MAP_STARTS_FORMAT}",
            EventPhase.Recap => $"{ACTIVITY_MAP_CAMPAIGN_CLOSED}",
            _ => "",
        });
        Text("countdown.datetime", phase is EventPhase.Main or EventPhase.Preview or EventPhase.Recap ? info!.EndTime.MillisecondsSinceEpoch().ToString(CultureInfo.InvariantCulture) : "0");
        Flag("totem.hidden", info is null || rankHidden || vipHidden);
        Flag("totem.active", phase is EventPhase.NonEvent or EventPhase.Main && isAvailable && vipAvailable);

        void Text(string name, string value) => replacements.Add($"world.{name}", value);
        void Count(string name, int value) => Text(name, Util.Format("{0:N0}", value));
        void Flag(string name, bool isSet) => Text(name, isSet ? "YES" : "");
    }

    protected override void OnDisabled()
    {
        _refreshRoutine?.Stop();
        base.OnDisabled();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Model is { } world && NextChange(world) is { } next) _refreshRoutine = StartRoutine(RefreshAt(next));
    }

    /// <summary>Null for a world that has nothing to do with events.</summary>
    private static DateTime? NextChange(World world)
    {
        const double SecondsUntilNextLook = 5;
        if (world.Gate2 is not { } gate) return null;
        var info = UnlockUtils.GetEventInfo(gate, unionPhases: false);
        return info is null ? ServerTimeManager.Instance.GetUTC().AddSeconds(SecondsUntilNextLook) : info.Phase == EventPhase.NonEvent ? null : info.EndTime;
    }

    private IEnumerator RefreshAt(DateTime time)
    {
        const double Interval = 0.5;
        do yield return Wait.Seconds(Interval);
        while (ServerTimeManager.Instance.GetUTC() <= time);
        OnProfileRefresh();
    }
}
