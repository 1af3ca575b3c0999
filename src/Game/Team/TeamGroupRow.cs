using Vantorial.Engine;

namespace QV;

/// <summary>A group of teams in the list of groups.</summary>
public sealed class TeamGroupRow : Component
{
    [Set] public required DarkenButton Button { get; init; }
    [Set] public required Label GroupName { get; init; }
    [Set] public required Label Description { get; init; }
    [Set] public required SceneObject LockImage { get; init; }
    [Set] public required SceneObject Selection { get; init; }

    /// <param name="locked">Why the group can't be used, or an empty text.</param>
    public void Show(string name, string locked, bool isSelected)
    {
        (GroupName.Text, Description.Text) = (name, locked);
        LockImage.Active = locked != "";
        Selection.Active = isSelected;
    }
}
