using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A configured view that compares both guilds of a match.</summary>
public sealed class GuildWarMatchDetailsView : TemplateAssetView<GuildWarMatchDetails>, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_WAR_WAR_PREVIEW_FORMAT = LocalizedString.Create("GUILD_WAR_WAR_PREVIEW_FORMAT", "Battle Starts {0}"),
        GUILD_WAR_WAR_MAIN_FORMAT = LocalizedString.Create("GUILD_WAR_WAR_MAIN_FORMAT", "Battle Ends: {0}"),
        GUILD_WAR_WAR_RECAP_FORMAT = LocalizedString.Create("GUILD_WAR_WAR_RECAP_FORMAT", "Battle Ended");

    [Set] public CountdownTimerDisplay? Countdown { get; init; }

    /// <summary>The guild that the view is about.</summary>
    public GuildWarMatch.Side DisplaySide { get; set; }

    public override void Setup(GuildWarMatchDetails? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        base.Setup(model, loader, withTemplates);
        if (!Countdown.IsAlive() || model is not { } match) return;
        var isBefore = match.StartTime > ServerTimeManager.Instance.GetUTC();
        Countdown.Enabled = !match.IsEnded();
        Countdown.FormatString = $"{(isBefore ? GUILD_WAR_WAR_PREVIEW_FORMAT : GUILD_WAR_WAR_MAIN_FORMAT)}";
        if (!Countdown.Enabled) Countdown.Object.Need<Label>().Text = $"{GUILD_WAR_WAR_RECAP_FORMAT}";
        else if ((isBefore ? match.StartTime : match.EndTime) is { } target) Countdown.SetupWithTargetDateTime(target);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name, _) in GuildWarSymbols.Of(null, DisplaySide)) addImplicit(type, $"guildwar.{name}");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        foreach (var (_, name, value) in GuildWarSymbols.Of(Model, DisplaySide)) replacements.Add($"guildwar.{name}", value);
    }
}
