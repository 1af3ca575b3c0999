using QV.Config;

namespace QV.Content;

/// <summary>Daily rewards.</summary>
public sealed class GiftsAndCalendars : Chapter
{
    /// <summary>Shorter than a day, so that players who return at the usual time find the next gift.</summary>
    public const int HoursBetweenGifts = 20;

    public const string FirstWeek = "first_week";

    public override void Write()
    {
        Calendar(FirstWeek, "Your first week", highlights: [3, 7],
            [Currency(Currencies.Gold, 500)], [Currency(Currencies.Stamina, 10)], [Currency(Currencies.Gems, 15), Crate(Treasures.OldCrate)],
            [Currency(Currencies.Gold, 1000)],
            [Currency(Currencies.Stamina, 20)], [Gift("ticket", 3)], [Currency(Currencies.Gems, 50), Crate(Treasures.QueensTrunk)]);
    }

    private static Profile.Reward Crate(string id) => new(id, LootItemType.Crate, 1);

    /// <summary>Adds an inbox campaign with one claim a day.</summary>
    private void Calendar(string id, string name, int[] highlights, params Profile.Reward[][] days)
    {
        Data.InboxCampaigns[id] = Members.Complete(new InboxCampaign
        {
            InboxCampaignId = id, Display = Text(name),
            RedeemMessage = Text("A lamp a day, and something under each. Under the stars there is more than that."),
            ClaimIntervalMinutes = HoursBetweenGifts * 60, RecapSeconds = 24 * 60 * 60, TotalClaims = days.Length, DisplayOrder = Data.InboxCampaigns.Count,
            BadgeType = BadgeType.Inbox, IconAssetId = AssetOf("pictures/icons/calendar"), Gate2 = new() { NoOp = new() },
        });
        Rules.CampaignSteps[id] = [.. days.Select((rewards, day) => new Server.CampaignStep([.. rewards], highlights.Contains(day + 1)))];
    }
}
