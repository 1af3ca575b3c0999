namespace QV.Content;

/// <summary>What the back-ends of the analytics have to know.</summary>
public sealed class AnalyticsChapter : Chapter
{
    /// <summary>The numbers of the milestones that other companies know, in the order of the regions whose ends they are.</summary>
    private static readonly int[] Milestones = [8, 10, 12, 15, 20];

    public override void Revise()
    {
        var settings = Data.AnalyticsSettings;
        settings.GemsSpendCurrencyId = Currencies.Gems;
        settings.FacebookSocialLinkId = "news";
        settings.MissionMilestones = [];
        foreach (var (region, milestone) in Campaign.Regions.Zip(Milestones))
            settings.MissionMilestones[Data.RegionMissionIdsLookup[region].MissionIds[^1]] = milestone;
        if (Data.Locations.Values.FirstOrDefault(static location => string.IsNullOrEmpty(location.AnalyticsLabel)) is { } unnamed)
            throw new InvalidOperationException($"the place {unnamed.LocationId} has no label for analytics");
    }
}
