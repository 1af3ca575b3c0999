using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Matches between two guilds. A defender can be attacked by one player at a time.</summary>
internal static class GuildWars
{
    /// <summary>Seconds after which the lock on a defender expires, if the end of the battle is never reported.</summary>
    private const int LockSeconds = 30 * 60;

    /// <exception cref="Refusal">The player's guild has no such match, or it is over.</exception>
    public static SharedGuildWar Require(Player player, string id)
    {
        if (player.Game.FindShared<SharedGuildWar>(id) is not { } match || match.SideOf(player.Id) is null) throw new Refusal($"the player is in no match {id}");
        return match.EndTime.ToDateTime() > player.Game.Now ? match : throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
    }

    extension(SharedGuildWar match)
    {
        public GuildWarSide? SideOf(string gamerId) => match.Sides.Find(side => side.Find(gamerId) is not null);

        public GuildWarSide OpponentsOf(string gamerId) => match.Sides.First(side => side.Find(gamerId) is null);

        /// <summary>Locks a defender for one attacker.</summary>
        public GuildWarPlayerInfo Lock(string defenderId, Player attacker)
        {
            var side = match.OpponentsOf(attacker.Id);
            if (side.Find(defenderId) is not { } defender) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
            if (defender.IsDefeated) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Defeated);
            var now = attacker.Game.UnixSeconds;
            if (defender.Attacker is { } other && other.GamerId != attacker.Id && side.LockedUntil.GetValueOrDefault(defenderId) > now) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_AttackedByOthers);
            defender.Attacker = attacker.Card;
            side.LockedUntil[defenderId] = now + LockSeconds;
            return defender;
        }

        /// <summary>Extends the attacker's lock.</summary>
        /// <exception cref="Refusal">It has expired, and somebody else has attacked the defender since then.</exception>
        public GuildWarPlayerInfo Renew(string defenderId, Player attacker)
        {
            var side = match.OpponentsOf(attacker.Id);
            if (side.Find(defenderId) is not { Attacker: { } holder } defender || holder.GamerId != attacker.Id) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
            side.LockedUntil[defenderId] = attacker.Game.UnixSeconds + LockSeconds;
            return defender;
        }

        public void Unlock(string defenderId, string attackerId)
        {
            var side = match.OpponentsOf(attackerId);
            if (side.Find(defenderId) is not { Attacker: { } holder } defender || holder.GamerId != attackerId) return;
            defender.Attacker = null;
            side.LockedUntil.Remove(defenderId);
        }

        /// <summary>Returns both sides, and updates the match in the player's profile.</summary>
        public GuildWarMatchDetailsResponse DetailsFor(Player player, string id)
        {
            player.Show(id, match);
            return new()
            {
                OurPlayers = match.SideOf(player.Id)!.Players, TheirPlayers = match.OpponentsOf(player.Id).Players, EndTime = match.EndTime,
                OurGuildInfo = match.SideOf(player.Id)!.Guild, TheirGuildInfo = match.OpponentsOf(player.Id).Guild, StartTime = match.StartTime,
            };
        }
    }

    extension(GuildWarSide side)
    {
        public int RemainingAttacks => side.Players.Sum(static player => player.RemainingAttacks);

        public int KilledHeroes => side.Players.Sum(static player => player.GetKilledCount());

        public GuildWarPlayerInfo? Find(string gamerId) => side.Players.Find(player => player.SocialBasicInfo.GamerId == gamerId);
    }
}
