using QV.Config;
using QV.Profile;
using Data = QV.Profile.Player;

namespace QV.Server;

/// <summary>
/// Clients can't show what the current release lacks. It is set aside in <see cref="Notes.Retired"/>, and returns to its place with a release that has it
/// again.
/// </summary>
public sealed partial class Player
{
    /// <summary>The end of raid bosses and passes while they are set aside.</summary>
    internal static readonly DateTimeUTC Never = DateTimeUTC.FromDateTime(new(9999, 1, 1, 0, 0, 0, DateTimeKind.Utc));

    internal RetiredItems Retired => Notes.Retired ??= new();

    /// <summary>Sets aside what the release lacks, and restores what it has again.</summary>
    private void SeparateRetiredItems()
    {
        var (config, retired) = (Game.Config, Retired);
        Exchange(Heroes, retired.Heroes, hero => config.Heroes.ContainsKey(hero.ConfigHeroId));
        Exchange(Relics, retired.Relics, relic => config.Relics.ContainsKey(relic.ConfigRelicId));
        Exchange(AllyMissions, retired.AllyMissions, mission => config.AllyMissions.ContainsKey(mission.ConfigAllyMissionId));
        Exchange(_profile.TutorialStates ??= [], retired.TutorialStates, config.TutorialStates.ContainsKey);
        _profile.NewHeroes?.RemoveWhere(retired.Heroes.ContainsKey);
        SeparateRaidBosses();
        UpdatePlaces();
        // Instalments that are missed meanwhile would be lost.
        foreach (var (id, owned) in _profile.RecurringProducts ?? [])
            if (config.StoreProducts.TryGetValue(id, out var product))
            {
                if (owned.EndTime.CompareTo(Never) == 0) owned.EndTime = DateTimeUTC.FromDateTime(EndOf(owned, product, owned.RemainingClaims));
            }
            else if (owned.EndTime.ToDateTime() > Game.Now) owned.EndTime = Never;
    }

    /// <summary>The bosses of a series are set aside together. Meanwhile none of them escapes.</summary>
    private void SeparateRaidBosses()
    {
        var (bosses, series, retired) = (_profile.RaidBosses ??= [], _profile.MultiBosses ??= [], Retired);
        var lacking = bosses.Concat(retired.RaidBosses).Where(boss => !Game.Config.RaidBosses.ContainsKey(boss.ConfigId))
            .Select(static boss => boss.Id).ToHashSet();
        foreach (var group in series.Concat(retired.MultiBosses).Where(group => lacking.Overlaps(group.RaidBosses))) lacking.UnionWith(group.RaidBosses);
        foreach (var listed in bosses.Where(listed => lacking.Contains(listed.Id)))
            if (Game.FindShared<SharedRaidBoss>(listed.Id)?.Boss is { } boss && boss.EscapeTime.ToDateTime() > Game.Now)
                listed.EscapeTime = boss.EscapeTime = Never;
        Exchange(bosses, retired.RaidBosses, boss => !lacking.Contains(boss.Id));
        Exchange(series, retired.MultiBosses, group => !lacking.Overlaps(group.RaidBosses));
        foreach (var boss in bosses) boss.Resume(Game);
    }

    /// <summary>
    /// Clears the slots of heroes and relics that are set aside, and takes off such skins. When they return, they get their places back, unless the player
    /// has filled them meanwhile.
    /// </summary>
    private void UpdatePlaces()
    {
        var (skins, places) = (Game.Config.Skins, Retired.Places);
        // Clients offer skins only for heroes that say what they wear.
        foreach (var hero in Heroes.Values)
            if (hero.Skin != ProfileConstants.NoSkin || places.Count > 0)
                hero.Skin = Fill(hero.HeroId, hero.HasSkin ? hero.Skin : null, skins.ContainsKey) ?? ProfileConstants.NoSkin;
        if (places.Count + Retired.Heroes.Count + Retired.Relics.Count == 0) return;

        foreach (var (name, slots) in SlotLists)
            for (var i = 0; i < slots.Count; i++)
                slots[i] = Fill($"{name}/{i}", Data.IsStringValueEmpty(slots[i]) ? null : slots[i],
                    id => Heroes.ContainsKey(id) || Relics.ContainsKey(id)) ?? ProfileConstants.EmptyString;
        foreach (var hero in Heroes.Values) hero.Setup(Game.Config, _profile);
        if (!Heroes.ContainsKey(_profile.LeaderHeroId ?? "") || Heroes.ContainsKey(Teams.FirstOrDefault()?.HeroIds.FirstOrDefault() ?? ""))
            _profile.LeaderHeroId = NextLeader()?.HeroId ?? "";

        string? Fill(string place, string? id, Predicate<string> isThere)
        {
            if (id is null) return places.TryGetValue(place, out var former) && isThere(former) && places.Remove(place) ? former : null;
            if (isThere(id))
            {
                places.Remove(place);
                return id;
            }
            places[place] = id;
            return null;
        }
    }

    /// <summary>Keeps a victory in a mission that the release lacks. Its stars count with a release that has it again.</summary>
    internal void SetVictoryAside(string mission, int moves) => Retired.Victories[mission] = moves;

    private void CountRetiredVictories()
    {
        foreach (var (id, moves) in Retired.Victories.ToArray())
            if (Game.Config.Missions.TryGetValue(id, out var mission) && Retired.Victories.Remove(id)) Missions.Complete(mission, moves);
    }

    /// <summary>
    /// Sets aside rewards in letters and of allies. When a release has them again, they return there, or are granted at once if the rest was claimed
    /// meanwhile.
    /// </summary>
    private void SeparateRetiredRewards()
    {
        var (retired, waiting) = (Retired.Rewards, InboxMessages.ConvertAll(static letter => (Giver: letter.Id, letter.Rewards)));
        foreach (var (id, mission) in AllyMissions)
            if (mission.Rewards is { } rewards) waiting.Add((id, rewards));
        foreach (var item in retired.FindAll(item => IsKnown(item.Reward)))
        {
            retired.Remove(item);
            if (waiting.Find(place => place.Giver == item.Giver).Rewards is { } rewards) rewards.Add(item.Reward);
            else Grant(item.Reward);
        }
        foreach (var (giver, rewards) in waiting)
            rewards.RemoveAll(reward =>
            {
                if (IsKnown(reward)) return false;
                retired.Add(new(reward) { Giver = giver });
                return true;
            });
        foreach (var letter in InboxMessages)
            if (letter.HighlightedReward is { } highlight && !IsKnown(highlight)) letter.HighlightedReward = null;
    }

    private static void Exchange<T>(OrderedMap<string, T> owned, OrderedMap<string, T> retired, Predicate<T> isKnown)
    {
        Move(retired, owned, isKnown);
        Move(owned, retired, item => !isKnown(item));

        static void Move(OrderedMap<string, T> from, OrderedMap<string, T> to, Predicate<T> isMoved)
        {
            List<KeyValuePair<string, T>>? moved = null;
            foreach (var entry in from)
                if (isMoved(entry.Value)) (moved ??= []).Add(entry);
            foreach (var (id, item) in moved ?? [])
            {
                from.Remove(id);
                to.TryAdd(id, item);
            }
        }
    }

    private static void Exchange<T>(List<T> owned, List<T> retired, Predicate<T> isKnown)
    {
        var (known, unknown) = (retired.FindAll(isKnown), owned.FindAll(item => !isKnown(item)));
        retired.RemoveAll(isKnown);
        owned.RemoveAll(item => !isKnown(item));
        owned.AddRange(known.Except(owned));
        retired.AddRange(unknown.Except(retired));
    }
}
