using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>The messages for guild-war battles that the server refuses.</summary>
public sealed class GuildWarErrors : IStaticLocalizer
{
    private static readonly LocalizedString GUILDWAR_MATCH_OPPONENTDEFEATED = LocalizedString.Create("GUILDWAR_MATCH_OPPONENTDEFEATED", "KILLED");
    private static readonly LocalizedString GUILDWAR_MATCH_OPPONENTUNDERATTACK = LocalizedString.Create("GUILDWAR_MATCH_OPPONENTUNDERATTACK", "UNDER ATTACK");
    private static readonly LocalizedString GUILDWAR_MATCH_OPPONENTEXPIRED = LocalizedString.Create("GUILDWAR_MATCH_OPPONENTEXPIRED", "EXPIRED");

    private static readonly LocalizedString GUILDWAR_MATCH_DEFEATEDFORMAT =
        LocalizedString.Create("GUILDWAR_MATCH_DEFEATEDFORMAT", "{0} has been killed. Choose another opponent to attack.");

    private static readonly LocalizedString GUILDWAR_MATCH_UNDERATTACKFORMAT = LocalizedString.Create("GUILDWAR_MATCH_UNDERATTACKFORMAT",
        "{0} is currently attacking {1}. Wait for the battle to complete before taking your turn, or else choose another opponent to attack.");

    private static readonly LocalizedString GUILDWAR_MATCH_EXPIREDFORMAT =
        LocalizedString.Create("GUILDWAR_MATCH_EXPIREDFORMAT", "This fight is no longer available. Return to the war and do {0} proud.");

    public static string ErrorTitleForResponseErrorReason(ErrorReason reason) => $"{reason switch
    {
        ErrorReason.GuildWar_BattleEnemy_Defeated => GUILDWAR_MATCH_OPPONENTDEFEATED,
        ErrorReason.GuildWar_BattleEnemy_AttackedByOthers => GUILDWAR_MATCH_OPPONENTUNDERATTACK,
        _ => GUILDWAR_MATCH_OPPONENTEXPIRED,
    }}";

    /// <param name="attacker">The player who already fights the opponent.</param>
    /// <param name="ownGuild">The player's.</param>
    public static string ErrorDetailsForResponseErrorReason(ErrorReason reason, string attacker, string ownGuild, string opponent) => reason switch
    {
        ErrorReason.GuildWar_BattleEnemy_Defeated => GUILDWAR_MATCH_DEFEATEDFORMAT.Format(opponent),
        ErrorReason.GuildWar_BattleEnemy_AttackedByOthers => GUILDWAR_MATCH_UNDERATTACKFORMAT.Format(attacker, opponent),
        _ => GUILDWAR_MATCH_EXPIREDFORMAT.Format(ownGuild),
    };
}
