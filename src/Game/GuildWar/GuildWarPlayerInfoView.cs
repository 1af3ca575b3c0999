using QV.Config;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>A player of a match with the heroes who defend him, as a row of a list.</summary>
public sealed class GuildWarPlayerInfoView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_WAR_PLAYER_ATTACKED = LocalizedString.Create("GUILD_WAR_PLAYER_ATTACKED", "{0} attacks"),
        GUILD_WAR_PLAYER_DEFEATED = LocalizedString.Create("GUILD_WAR_PLAYER_DEFEATED", "Defeated"),
        GUILD_WAR_PLAYER_ATTACKS_LEFT = LocalizedString.Create("GUILD_WAR_PLAYER_ATTACKS_LEFT", "{0:N0} attacks left");

    private static readonly Color AttackColor = Color.Parse("#ffb08a"), CalmColor = Color.Parse("#8fd8cc");

    [Set] public required HeroPortrait Portrait { get; init; }

    /// <summary>The rank in the guild. Hidden for simple members.</summary>
    [Set] public required AsyncImage TypeIcon { get; init; }

    [Set] public required Label PlayerName { get; init; }
    [Set] public required Label Power { get; init; }

    /// <summary>Who attacks the player, or what else is to tell.</summary>
    [Set] public required Label Status { get; init; }

    [Set] public required GuildWarHeroFace[] Heroes { get; init; }
    [Set] public required Group Look { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    public void Setup(GuildWarPlayerInfo player, bool isOurGuild, Action pressed)
    {
        var (data, card) = (ConfigManager.Data, player.SocialBasicInfo);
        Portrait.Show(card.GetProfileHero(data) is { ConfigHero: not null } leader ? leader.HeroAsset : null);
        var type = card.GuildBasicInfo is { } guild && guild.MemberType <= data.GuildSettings.GuildCoLeaderType
            ? data.GuildMemberTypeDisplays.GetValueOrDefault(guild.MemberType)
            : null;
        TypeIcon.Object.Active = type is not null;
        TypeIcon.Setup(data.Assets.GetValueOrDefault(type?.IconAssetId ?? ""));
        PlayerName.Text = card.Display;
        Power.Text = Util.Format($"{LocalizedCardStrings.POWER_FORMAT_NOPRECISION_METRIC}", player.DefenseTeamPower);
        var attacker = player.IsDefeated ? null : player.Attacker;
        Status.Text = attacker is not null ? GUILD_WAR_PLAYER_ATTACKED.Format(attacker.Display)
            : player.IsDefeated ? $"{GUILD_WAR_PLAYER_DEFEATED}" : isOurGuild ? GUILD_WAR_PLAYER_ATTACKS_LEFT.Format(player.RemainingAttacks) : "";
        Status.Color = attacker is not null ? AttackColor : CalmColor;
        Look.Opacity = player.IsDefeated ? 0.6f : 1;
        foreach (var (place, face) in Heroes.Index())
            face.Setup(player.Heroes.ElementAtOrDefault(place), player.Relics, player.HeroesKilled.ElementAtOrDefault(place));
        Button.Setup(_ => pressed());
    }
}
