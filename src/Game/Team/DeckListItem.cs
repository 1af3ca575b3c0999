using Vantorial.Engine;

namespace QV;

/// <summary>A team in the list of teams: its name and its leader's skill.</summary>
public sealed class DeckListItem : PoolableObject
{
    [Set] public required DarkenButton Button { get; init; }
    [Set] public required SceneObject Highlight { get; init; }
    [Set] public required SceneObject SwapIcon { get; init; }
    [Set] public required SceneObject CopyIcon { get; init; }
    [Set] public required Label DeckName { get; init; }
    [Set] public required AsyncImage SkillIcon { get; init; }
    [Set] public required AsyncImage AffinityIcon { get; init; }
    [Set] public required Color NormalFontColor { get; init; }
    [Set] public required Color HighlightedFontColor { get; init; }

    /// <param name="leader">Null if the team has no leader.</param>
    public void SetData(Profile.Hero? leader, Action callback, TeamSelectionMode mode, string text, bool highlightText)
    {
        SkillIcon.Object.Active = AffinityIcon.Object.Active = leader is not null;
        SkillIcon.Setup(leader?.ConfigHero.CurrentActiveSkillIconAsset(false));
        AffinityIcon.Setup(leader?.ConfigHero.AffinityId.GetIconAsset());
        Highlight.Active = highlightText;
        SwapIcon.Active = highlightText && mode == TeamSelectionMode.ReorderTo;
        CopyIcon.Active = highlightText && mode == TeamSelectionMode.CopyTo;
        (DeckName.Text, DeckName.Color) = (text, highlightText ? HighlightedFontColor : NormalFontColor);
        Button.Setup(_ => callback());
    }
}
