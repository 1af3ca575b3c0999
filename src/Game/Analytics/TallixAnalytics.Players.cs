using System.Security.Cryptography;
using System.Text;
using QV.AnalyticsEvents;
using QV.Profile;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

public sealed partial class TallixAnalytics
{
    /// <summary>The rarities that are counted.</summary>
    private const int LowestRarity = 3, HighestRarity = 6;

    private const int TestBucketSlots = 4, LongestTestBucketSlot = 130, TestBucketDigest = 8;

    public override void PlayerState(Player player)
    {
        var device = World.Current.Service<Device>();
        LogEvent(new PlayerDeviceInfo { Cpu = device.Processor, Gpu = device.Graphics, Ram = device.MemoryTotal >> 20 });
        LogEvent(new PlayerInboxBreakdown
        {
            Fc = player.Friends?.Count ?? 0,
            Fhw = player.SocialStats?.FriendsHighWatermark ?? 0,
            Frc = player.FriendRequests?.Count ?? 0,
            Ic = player.InboxMessages?.Count ?? 0,
        });
        LogEvent(WithRarities(new PlayerHeroBreakdown(),
            (player.Heroes ?? []).Values.Select(static hero => Data.Heroes.GetValueOrDefault(hero.ConfigHeroId)?.RarityId)));
        LogEvent(WithRarities(new PlayerCatalystBreakdown(),
            (player.Catalysts ?? []).Keys.Select(static id => Data.Catalysts.GetValueOrDefault(id)?.RarityId)));
        LogEvent(TestBuckets(player.TestBuckets ?? []));
    }

    public override void TutorialStep(string tutorialState) => LogEvent(new TutorialStep { Id = tutorialState });

    public override void ProfileBioEdit(Bio newBio, Bio? oldBio) => LogEvent(new PlayerBioEdit { Details = BioEditDiffs(newBio, oldBio) });

    public override void VipActivate(bool trial, AnalyticsHistory analyticsHistory) =>
        LogEvent(WithHistory(new VipActivate { Details = trial ? "trial" : "iap" }, analyticsHistory));

    public override void VipLockedView(AnalyticsHistory analyticsHistory) => LogEvent(WithHistory(new VipLockedView(), analyticsHistory));

    public override void ChangeLeaderboardUp(Leaderboard leaderboard, int oldValue, int newValue) =>
        LogEvent(new ChangeLeaderboardUp { Id = leaderboard.LeaderboardId, Initialqty = oldValue, Finalqty = newValue });

    // --- Videos

    public override void AdVideoRequest(string fromScene, string instanceId, string availabilityString) =>
        LogEvent(new AdVideoRequest { Iid = instanceId, Details = fromScene, Reason = availabilityString });

    public override void AdVideoPlay(string instanceId, string providerName)
    {
        if (!string.IsNullOrEmpty(instanceId)) LogEvent(new AdVideoPlay { Id = providerName, Iid = instanceId });
    }

    public override void AdVideoFinished(string instanceId, string providerName)
    {
        if (!string.IsNullOrEmpty(instanceId)) LogEvent(new AdVideoFinished { Id = providerName, Iid = instanceId });
    }

    // --- Friends

    public override void FriendRequestSent(string missionId, string missionInstanceId, SocialBasicInfo friendInfo)
    {
        var sent = new FriendRequestSent();
        if (!string.IsNullOrEmpty(missionId)) (sent.Id, sent.Iid) = (missionId, missionInstanceId);
        LogEvent(WithFriend(sent, friendInfo));
    }

    public override void FriendRequestAccept(SocialBasicInfo friendInfo, string fromScene) =>
        LogEvent(WithFriend(new FriendRequestAccept { Id = fromScene }, friendInfo));

    public override void FriendRequestReject(SocialBasicInfo friendInfo, string fromScene, string instanceId) =>
        LogEvent(WithFriend(new FriendRequestReject { Id = fromScene, Iid = instanceId }, friendInfo));

    public override void FriendRequestRejectAll(List<SocialBasicInfo> friends, string fromScene, string instanceId)
    {
        LogEvent(new FriendRequestRejectAll { Id = fromScene, Iid = instanceId });
        foreach (var friend in friends) FriendRequestReject(friend, fromScene, instanceId);
    }

    public override void FriendRemove(SocialBasicInfo friendInfo, string fromScene) => LogEvent(WithFriend(new FriendRemove { Id = fromScene }, friendInfo));

    public override void FriendWakeup(SocialBasicInfo friendInfo, string fromScene) => LogEvent(WithFriend(new FriendWakeup { Id = fromScene }, friendInfo));

    public override void FriendThank(SocialBasicInfo friendInfo, string fromScene) => LogEvent(WithFriend(new FriendThank { Id = fromScene }, friendInfo));

    private static Record WithFriend(Record record, SocialBasicInfo friend)
    {
        (record["Fid"], record["Fhid"], record["Fhlv"]) = (friend.GamerId, friend.LeaderConfigHeroId, (long)friend.LeaderLevel);
        return record;
    }

    /// <summary>Rarities that don't occur are left out.</summary>
    private static Record WithRarities(Record record, IEnumerable<int?> rarities)
    {
        foreach (var (rarity, count) in rarities.OfType<int>().CountBy(static rarity => rarity))
            if (rarity is >= LowestRarity and <= HighestRarity) record[$"Rarity{rarity}count"] = (long)count;
        return record;
    }

    private static PlayerTestBuckets TestBuckets(IReadOnlyCollection<string> buckets)
    {
        var slots = new string[TestBucketSlots];
        Array.Fill(slots, "");
        var slot = 0;
        foreach (var bucket in buckets)
        {
            if (slots[slot].Length > LongestTestBucketSlot && ++slot == TestBucketSlots) break;
            var digest = Convert.ToBase64String(MD5.HashData(Encoding.UTF8.GetBytes(bucket)))[..TestBucketDigest];
            slots[slot] += slots[slot] == "" ? digest : $",{digest}";
        }
        return new() { Testbucket1 = slots[0], Testbucket2 = slots[1], Testbucket3 = slots[2], Testbucket4 = slots[3], Tb = string.Join(',', buckets) };
    }

    private static string BioEditDiffs(Bio newBio, Bio? oldBio)
    {
        if (oldBio is null) return "Description|InvitationType|Location|";
        return Changed("Description", newBio.DescriptionDisplay, oldBio.DescriptionDisplay)
            + Changed("InvitationType", newBio.InvitationType, oldBio.InvitationType)
            + Changed("Location", newBio.LocationId, oldBio.LocationId);
    }

    private static string Changed<T>(string name, T after, T before) => EqualityComparer<T>.Default.Equals(after, before) ? "" : $"{name}|";
}
