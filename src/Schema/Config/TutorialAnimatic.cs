namespace QV.Config;

/// <summary>A page of a short story. The pages of a group are ordered by id.</summary>
public partial class TutorialAnimatic : IConfigSetup, IComparable<TutorialAnimatic>
{
    public void Setup(Data data)
    {
        if (!data.TutorialAnimaticGroups.TryGetValue(GroupId, out var pages)) data.TutorialAnimaticGroups[GroupId] = pages = [];
        var place = pages.BinarySearch(this);
        pages.Insert(place < 0 ? ~place : place, this);
    }

    public int CompareTo(TutorialAnimatic? other) => string.CompareOrdinal(AnimaticId, other?.AnimaticId);
}
