using System.Security.Cryptography;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Matches between two guilds. A defender can be attacked by one player at a time.</summary>
internal static class GuildWars
{
    /// <summary>Seconds after which the lock on a defender expires, if the end of the battle is never reported.</summary>
    private const int LockSeconds = 30 * 60;

    private const int Podium = 3;

    // The tags by which clients tell what they know.
    private const string Ours = "ours", Theirs = "theirs", Chat = "chat";

    /// <summary>Returns a match of the player's guild, running or over.</summary>
    /// <exception cref="Refusal">It was deleted, the player doesn't fight in it, or has left the guild.</exception>
    public static SharedGuildWar Find(Player player, string id)
    {
        if (player.Game.FindShared<SharedGuildWar>(id) is not { } match) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
        if (match.SideOf(player.Id) is null) throw new Refusal($"the player is in no match {id}");
        ReplaceRetired(match, player.Game.Config);
        match.UnlockExpired(player.Game.UnixSeconds, player.Game);
        match.UpdateNames(player.Game);
        return match.IsOpenTo(player) ? match : throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
    }

    /// <inheritdoc cref="Find(Player, string)"/>
    /// <exception cref="Refusal">It is over, too.</exception>
    public static SharedGuildWar Require(Player player, string id) =>
        Find(player, id) is var match && match.EndTime.ToDateTime() > player.Game.Now ? match : throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);

    extension(SharedGuildWar match)
    {
        public GuildWarSide? SideOf(string gamerId) => match.Sides.Find(side => side.Find(gamerId) is not null);

        public GuildWarSide OpponentsOf(string gamerId) => match.Sides.First(side => side.Find(gamerId) is null);

        /// <summary>Whether the player has stayed in the guild since the match began.</summary>
        public bool IsOpenTo(Player player) => match.SideOf(player.Id)?.Guild?.GuildId == player.FindGuild()?.Info.GuildId;

        /// <summary>Locks a defender for one attacker.</summary>
        public GuildWarPlayerInfo Lock(string defenderId, Player attacker)
        {
            var side = match.OpponentsOf(attacker.Id);
            if (side.Find(defenderId) is not { } defender) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
            if (defender.IsDefeated) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Defeated);
            var now = attacker.Game.UnixSeconds;
            if (defender.Attacker is { } other && other.GamerId != attacker.Id && side.LockedUntil.GetValueOrDefault(defenderId) > now)
                throw new Refusal(ErrorReason.GuildWar_BattleEnemy_AttackedByOthers, other.Display);
            defender.Attacker = attacker.Card;
            side.LockedUntil[defenderId] = now + LockSeconds;
            return defender;
        }

        /// <summary>Extends the attacker's lock, or locks the defender again.</summary>
        /// <param name="hero">The index of the hero that the attacker has defeated.</param>
        /// <exception cref="Refusal">Somebody else attacks the defender by now, or has defeated that hero.</exception>
        public GuildWarPlayerInfo Renew(string defenderId, int hero, Player attacker)
        {
            var side = match.OpponentsOf(attacker.Id);
            if (side.Find(defenderId) is not { } defender || defender.HeroesKilled[hero]
                || (defender.Attacker is { } other && other.GamerId != attacker.Id))
                throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
            defender.Attacker = attacker.Card;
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

        /// <summary>Unlocks defenders whose attackers have reported nothing for too long. The attacks of bots end by themselves.</summary>
        /// <param name="time">In Unix seconds.</param>
        public void UnlockExpired(long time, GameState game)
        {
            foreach (var side in match.Sides)
                foreach (var (defender, _) in side.LockedUntil.Where(locked => locked.Value <= time).ToList())
                    if (side.Find(defender)?.Attacker is { GamerId: var attacker } && !game.IsBot(attacker)) match.Unlock(defender, attacker);
        }

        /// <summary>
        /// Shows guilds and players with their current names and ranks, until the match is over. Portraits stay like the defenders beside them, and guilds keep
        /// the frames that the season's results compare with the new ones.
        /// </summary>
        public void UpdateNames(GameState game)
        {
            foreach (var side in match.Sides)
            {
                if (side is not { Result: null, Guild: { } shown } || game.FindShared<Guild>(shown.GuildId)?.Info is not { } guild) continue;
                (shown.Display, shown.DisplayTag, shown.GuildEmblemId) = (guild.Display, guild.DisplayTag, guild.GuildEmblemId);
                foreach (var fighter in side.Players.Select(static player => player.SocialBasicInfo))
                {
                    var card = game.FindCard(fighter.GamerId);
                    fighter.Display = card?.Display ?? fighter.Display;
                    // Those who have left the guild or deleted their account stay in the match, but have no rank.
                    fighter.GuildBasicInfo = card?.GuildBasicInfo?.GuildId == shown.GuildId ? card.GuildBasicInfo : null;
                }
            }
        }

        /// <summary>Counts the kills as clients do, also in matches whose activity a release has removed.</summary>
        public int KillsOf(GuildWarSide side, GameState game) => GuildWarKills.Count(side.Players, match.Sides.Find(other => other != side)!.Players,
            game.Config.GuildSettings.MaxMemberCount,
            game.Config.GuildWarActivities.GetValueOrDefault(match.ActivityId!)?.GuardianHeroesMax ?? DefenderTeamInfo.HeroCount);

        /// <summary>Returns what the client doesn't know yet, and updates the match in the player's profile.</summary>
        /// <param name="known">The tags of the last response, if any.</param>
        public GuildWarMatchDetailsResponse DetailsFor(Player player, string id, IReadOnlyDictionary<string, string>? known = null)
        {
            var (own, opponents) = (match.SideOf(player.Id)!, match.OpponentsOf(player.Id));
            var response = new GuildWarMatchDetailsResponse();
            var tags = new OrderedMap<string, string> { [Ours] = TagOf(own), [Theirs] = TagOf(opponents), [Chat] = match.Chat.LastOrDefault()?.Id ?? "" };
            if (known?.GetValueOrDefault(Ours) != tags[Ours]) (response.OurPlayers, response.OurGuildInfo) = (own.Players, own.Guild);
            if (known?.GetValueOrDefault(Theirs) != tags[Theirs]) (response.TheirPlayers, response.TheirGuildInfo) = (opponents.Players, opponents.Guild);
            AddChat(response, match.Chat, known?.GetValueOrDefault(Chat), player);
            if (known is null) (response.StartTime, response.EndTime) = (match.StartTime, match.EndTime);
            if (known is null || !known.SequenceEqual(tags)) response.PollTags = tags;
            if (own.Result is null) player.Show(id, match);
            else (response.OurResult, response.TheirResult, response.ResultTopPlayers) = (own.Result, opponents.Result, own.BestPlayers);
            return response;
        }
    }

    extension(GuildWarSide side)
    {
        public int RemainingAttacks => side.Players.Sum(static player => player.RemainingAttacks);

        public List<SocialBasicInfo> BestPlayers =>
            [.. side.Players.Where(static player => player.WavesCleared > 0).OrderByDescending(static player => player.WavesCleared).Take(Podium)
                .Select(static player => player.SocialBasicInfo)];

        public GuildWarPlayerInfo? Find(string gamerId) => side.Players.Find(player => player.SocialBasicInfo.GamerId == gamerId);
    }

    /// <summary>
    /// Lets a comrade stand in for each defender that a release has removed during the match, since defeated heroes are counted by their places.
    /// </summary>
    private static void ReplaceRetired(SharedGuildWar match, Config.Data config)
    {
        foreach (var player in match.Sides.SelectMany(static side => side.Players))
        {
            player.Relics.RemoveAll(relic => !config.Relics.ContainsKey(relic.ConfigRelicId));
            foreach (var hero in player.Heroes.Where(hero => !config.Heroes.ContainsKey(hero.ConfigHeroId)))
            {
                hero.ConfigHeroId = player.Heroes.Find(other => config.Heroes.ContainsKey(other.ConfigHeroId))?.ConfigHeroId ?? config.Heroes.Keys.First();
                (hero.Level, hero.AwakeningLevel, hero.Skin) = (Math.Min(hero.Level, config.Heroes[hero.ConfigHeroId].LevelMax), 0, ProfileConstants.NoSkin);
            }
        }
    }

    /// <summary>Sends the messages after the one that the client knows, or all of them.</summary>
    private static void AddChat(GuildWarMatchDetailsResponse response, List<ChatLine> chat, string? known, Player reader)
    {
        var last = string.IsNullOrEmpty(known) ? -1 : chat.FindLastIndex(line => line.Id == known);
        if (last == chat.Count - 1 && known is not null) return;
        List<GuildWarChatMessage> messages = [.. GuildChat.ShowTo(reader, chat.Skip(last + 1)).Select(static message => new GuildWarChatMessage(message))];
        if (last >= 0) response.ChatMessagesIncremental = messages;
        else response.ChatMessages = messages;
    }

    private static string TagOf(GuildWarSide side) => Convert.ToHexString(SHA256.HashData(Stored.Write(side)))[..12];
}
