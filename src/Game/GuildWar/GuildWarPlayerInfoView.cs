using QV.Config;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>A configured view of a player of a match, with the heroes who defend him.</summary>
public sealed class GuildWarPlayerInfoView : TemplateAssetView<GuildWarPlayerInfo>, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_WAR_PLAYER_ATTACKED = LocalizedString.Create("GUILD_WAR_PLAYER_ATTACKED", "{0} attacks"),
        GUILD_WAR_PLAYER_DEFEATED = LocalizedString.Create("GUILD_WAR_PLAYER_DEFEATED", "Defeated"),
        GUILD_WAR_PLAYER_ATTACKS_LEFT = LocalizedString.Create("GUILD_WAR_PLAYER_ATTACKS_LEFT", "{0:N0} {0:plural(attack/attacks)} left");

    private static readonly Color AttackColor = Color.Parse("#ffb08a"), CalmColor = Color.Parse("#8fd8cc");

    [Set] public required HeroPortrait Portrait { get; init; }

    /// <summary>The rank in the guild. Hidden for simple members.</summary>
    [Set] public required AsyncImage TypeIcon { get; init; }

    [Set] public required Label Power { get; init; }

    /// <summary>Who attacks the player, or what else is to tell.</summary>
    [Set] public required Label Status { get; init; }

    [Set] public required GuildWarHeroFace[] Heroes { get; init; }
    [Set] public required Group Look { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    public bool IsOurGuild { get; set; }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name, _) in GuildWarSymbols.Of((GuildWarPlayerInfo?)null, IsOurGuild)) addImplicit(type, $"guildwar.{name}");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        foreach (var (_, name, value) in GuildWarSymbols.Of(Model, IsOurGuild)) replacements.Add($"guildwar.{name}", value);
    }

    public void Setup(GuildWarPlayerInfo player, bool isOurGuild, AssetLoader? loader, Action pressed)
    {
        IsOurGuild = isOurGuild;
        Setup(player, loader, []);
        var (data, card) = (ConfigManager.Data, player.SocialBasicInfo);
        Portrait.Show(card.GetProfileHero(data) is { ConfigHero: not null } leader ? leader.HeroAsset : null);
        var type = card.GuildBasicInfo is { } guild && GuildUtils.IsOfficer(data.GuildSettings, guild.MemberType)
            ? data.GuildMemberTypeDisplays.GetValueOrDefault(guild.MemberType)
            : null;
        TypeIcon.Object.Active = type is not null;
        TypeIcon.Setup(data.Assets.GetValueOrDefault(type?.IconAssetId ?? ""));
        Power.Text = LocalizedCardStrings.POWER_FORMAT_NOPRECISION_METRIC.Format(player.DefenseTeamPower);
        var attacker = player.IsDefeated ? null : player.Attacker;
        Status.Text = attacker is not null ? GUILD_WAR_PLAYER_ATTACKED.Format(attacker.Display)
            : player.HasLostDefenders ? $"{GUILD_WAR_PLAYER_DEFEATED}" : !isOurGuild ? ""
            : GUILD_WAR_PLAYER_ATTACKS_LEFT.Format(player.RemainingAttacks);
        Status.Color = attacker is not null ? AttackColor : CalmColor;
        Look.Opacity = player.IsListedAsKilled(isOurGuild) ? 0.6f : 1;
        foreach (var (place, face) in Heroes.Index())
        {
            var (hero, isKilled) = player.GetDefender(place);
            face.Setup(hero, player.Relics, isKilled);
        }
        Button.Setup(_ => pressed());
    }
}
