using System.Collections;
using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// An activity as shown on the map and above its own screen. It describes the state of its condition, and follows the
/// phases of its event while it is visible. The symbols of its sign ("sign.name") are the same for all kinds.
/// </summary>
/// <param name="prefix">The prefix of the symbols that only this kind has.</param>
public abstract class ActivityView<T>(string prefix) : TemplateAssetView<T> where T : class
{
    private Routine? _refreshRoutine;

    protected abstract LocalizedString ClosedText { get; }

    protected abstract string IdOf(T model);
    protected abstract string DisplayOf(T model);
    protected abstract Gate2? GateOf(T model);

    public override void Setup(T? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model is null ? "" : IdOf(model);
        _refreshRoutine?.Stop();
        if (model is not null && GateOf(model) is { } gate)
            foreach (var banner in Object.GetAllBelow<EventInfoBanner>(inactiveToo: true)) banner.Setup(gate);
        base.Setup(model, loader, withTemplates);
        WatchTime();
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var symbol in AllSymbols(null, null)) addImplicit(symbol.Type, symbol.Name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var state = Model is null ? null : new ActivityState(GateOf(Model));
        foreach (var symbol in AllSymbols(Model, state)) replacements.Add(symbol.Name, symbol.Value);
    }

    /// <summary>The symbols that only this kind has.</summary>
    protected virtual IEnumerable<ViewSymbol> OwnSymbols(T? model, ActivityState? state) => [];

    /// <summary>The text of the countdown, with {0} for the time.</summary>
    protected virtual (string Format, DateTime? Until) Countdown(T model, ActivityState state) => state.Phase switch
    {
        EventPhase.Main => ($"{ActivityMapController.ACTIVITY_MAP_ENDS_FORMAT}", state.Event!.EndTime),
        EventPhase.Preview => ($"{ActivityMapController.ACTIVITY_MAP_STARTS_FORMAT}", state.Event!.EndTime),
        EventPhase.Recap => ($"{ClosedText}", state.Event!.EndTime),
        _ => ("", null),
    };

    protected virtual bool IsTotemHidden(T model, ActivityState state) => state.IsTotemHidden;
    protected virtual bool IsTotemActive(T model, ActivityState state) => state.IsTotemActive;

    /// <summary>Whether the building on the map is bright, without a lock.</summary>
    protected virtual bool IsLit(T model, ActivityState state) => IsTotemActive(model, state);

    /// <summary>The sign's text while the activity is open without a countdown.</summary>
    protected virtual ActivityStatus OpenStatus(T model) => new($"{ActivityMapController.ACTIVITY_MAP_AVAILABLE}", ActivityStatus.Open);

    /// <summary>A status that takes precedence over open or closed, or null.</summary>
    protected virtual ActivityStatus? OwnStatus(T model) => null;

    /// <summary>The time of the next refresh. Null for activities without events.</summary>
    protected virtual DateTime? NextChange(T model)
    {
        if (GateOf(model) is not { } gate) return null;
        var info = UnlockUtils.GetEventInfo(gate, unionPhases: false);
        return info is null ? Soon : info.Phase == EventPhase.NonEvent ? null : info.EndTime;
    }

    protected static DateTime Soon => ServerTimeManager.Instance.GetUTC().AddSeconds(5);

    protected ViewSymbol Text(string name, string value) => new(TemplateSymbolType.String, $"{prefix}.{name}", value);
    protected ViewSymbol Count(string name, int value) => Text(name, Util.Format("{0:N0}", value));
    protected ViewSymbol Flag(string name, bool isSet) => new(TemplateSymbolType.Flag, $"{prefix}.{name}", isSet ? "YES" : "");
    protected ViewSymbol Time(string name, DateTime? value) => new(TemplateSymbolType.DateTime, $"{prefix}.{name}", Moment(value));

    protected override void OnDisabled()
    {
        _refreshRoutine?.Stop();
        base.OnDisabled();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        WatchTime();
    }

    private static string Moment(DateTime? time) => time is { } moment ? moment.MillisecondsSinceEpoch().ToString(CultureInfo.InvariantCulture) : "0";

    private IEnumerable<ViewSymbol> AllSymbols(T? model, ActivityState? state)
    {
        var (format, until) = model is null ? ("", null) : Countdown(model, state!);
        return
        [
            Text("display", model is null ? "" : DisplayOf(model)),
            Count("unlockrank", state?.Rank.Unlock ?? 1),
            Flag("rank.available", state is { IsAvailable: true }),
            Flag("rank.hidden", state is { IsHidden: true }),
            Flag("rank.locked", state is { IsLocked: true }),
            Flag("vip.available", state is { IsVipAvailable: true }),
            Flag("vip.hidden", state is { IsVipHidden: true }),
            Flag("vip.locked", state is null or { IsVipAvailable: false, IsVipHidden: false }),
            Text("vip.unlocklevel", state is { IsVipExclusive: true, Vip.Unlock: > 0 and var level } ? Util.Format("{0:N0}", level) : ""),
            Flag("phase.preview", state?.Phase == EventPhase.Preview),
            Flag("phase.main", state?.Phase == EventPhase.Main),
            Flag("phase.recap", state?.Phase == EventPhase.Recap),
            Flag("phase.nonevent", state?.Phase == EventPhase.NonEvent),
            Flag("phase.active", state?.Event is not null),
            Text("countdown.format", format),
            Time("countdown.datetime", until),
            Flag("totem.hidden", model is null || IsTotemHidden(model, state!)),
            Flag("totem.active", model is not null && IsTotemActive(model, state!)),
            .. OwnSymbols(model, state),
            .. SignSymbols(model, state),
        ];
    }

    private IEnumerable<ViewSymbol> SignSymbols(T? model, ActivityState? state)
    {
        var status = model is null ? new("", ActivityStatus.Open) : StatusOf(model, state!);
        return
        [
            new(TemplateSymbolType.String, "sign.name", model is null ? "" : DisplayOf(model)),
            new(TemplateSymbolType.String, "sign.status", status.Text),
            new(TemplateSymbolType.Color, "sign.color", status.Color),
            new(TemplateSymbolType.DateTime, "sign.until", Moment(status.Until)),
            SignFlag("timed", status.Until is not null),
            SignFlag("locked", status.Mark == ActivityStatus.Marks.Lock),
            SignFlag("vip", status.Mark == ActivityStatus.Marks.Vip),
            SignFlag("reward", status.Mark == ActivityStatus.Marks.Reward),
            SignFlag("open", model is not null && IsLit(model, state!)),
            SignFlag("hidden", model is null || IsTotemHidden(model, state!)),
        ];

        static ViewSymbol SignFlag(string name, bool isSet) => new(TemplateSymbolType.Flag, $"sign.{name}", isSet ? "YES" : "");
    }

    private ActivityStatus StatusOf(T model, ActivityState state)
    {
        if (OwnStatus(model) is { } ownStatus) return ownStatus;
        if (!state.IsVipAvailable)
            return new(ActivityMapController.ACTIVITY_MAP_VIP_LEVEL_FORMAT.Format(state.Vip.Unlock), ActivityStatus.VipOnly, Mark: ActivityStatus.Marks.Vip);
        if (state.Rank.RankUnlock == RankUnlock.Locked)
            return new(ActivityMapController.ACTIVITY_MAP_UNLOCKS_RANK_FORMAT.Format(state.Rank.Unlock), ActivityStatus.Closed,
                Mark: ActivityStatus.Marks.Lock);
        return state.Phase switch
        {
            EventPhase.Main => new($"{ActivityMapController.ACTIVITY_MAP_ENDS_FORMAT}", ActivityStatus.Ends, state.Event!.EndTime),
            EventPhase.Preview => new($"{ActivityMapController.ACTIVITY_MAP_STARTS_FORMAT}", ActivityStatus.Starts, state.Event!.EndTime),
            EventPhase.Recap => new($"{ClosedText}", ActivityStatus.Closed),
            _ => OpenStatus(model),
        };
    }

    private void WatchTime()
    {
        _refreshRoutine?.Stop();
        if (Model is { } model && Object.ActiveInTree && NextChange(model) is { } next) _refreshRoutine = StartRoutine(RefreshAt(next));
    }

    private IEnumerator RefreshAt(DateTime time)
    {
        const double Interval = 0.5;
        do yield return Wait.Seconds(Interval);
        while (ServerTimeManager.Instance.GetUTC() <= time);
        OnProfileRefresh();
    }

    protected readonly record struct ViewSymbol(TemplateSymbolType Type, string Name, string Value);
}
