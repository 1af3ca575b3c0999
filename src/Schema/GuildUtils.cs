using QV.Config;

namespace QV;

/// <summary>The rules for changing the rank of guild members, which client and server share.</summary>
public static class GuildUtils
{
    /// <summary>How a screen shows the button of an action. Darkened buttons explain why the action is not allowed.</summary>
    public enum ButtonState
    {
        Show = 0,
        ShowDarkened = 1,
        Hide = 2,
    }

    /// <summary>Returns the member types from the highest to the lowest.</summary>
    public static List<GuildMemberType> SortedMemberTypes(Data data) =>
        [.. data.GuildMemberTypeDisplays.Values.OrderBy(static display => display.DisplayOrder).Select(static display => display.GuildMemberType)];

    /// <summary>Returns the display of a member type. A type that the release doesn't know counts as the lowest one.</summary>
    public static GuildMemberTypeDisplay? DisplayOf(Data data, GuildMemberType? type) =>
        type is { } known && data.GuildMemberTypeDisplays.TryGetValue(known, out var display)
            ? display
            : data.GuildMemberTypeDisplays.Values.MaxBy(static display => display.DisplayOrder);

    /// <summary>Whether members of this type are leaders or co-leaders.</summary>
    public static bool IsOfficer(GuildSettings settings, GuildMemberType type) => type == settings.GuildLeaderType || type == settings.GuildCoLeaderType;

    public static ButtonState PromoteButtonState(GuildSettings settings, GuildMemberType yourType, GuildMemberType memberType,
        IReadOnlyList<GuildMemberType> sortedMemberTypes)
    {
        if (yourType == settings.GuildLeaderType) return AllowUnless(memberType == settings.GuildCoLeaderType);
        if (yourType != settings.GuildCoLeaderType) return ButtonState.Hide;
        return AllowUnless(IsOfficer(settings, memberType)
            || IndexOf(memberType, sortedMemberTypes) == IndexOf(settings.GuildCoLeaderType, sortedMemberTypes) + 1);
    }

    public static ButtonState DemoteButtonState(GuildSettings settings, GuildMemberType yourType, GuildMemberType memberType,
        IReadOnlyList<GuildMemberType> sortedMemberTypes)
    {
        var isLowest = IndexOf(memberType, sortedMemberTypes) + 1 == sortedMemberTypes.Count;
        if (yourType == settings.GuildLeaderType) return AllowUnless(isLowest);
        return yourType == settings.GuildCoLeaderType ? AllowUnless(isLowest || IsOfficer(settings, memberType)) : ButtonState.Hide;
    }

    public static ButtonState KickButtonState(GuildSettings settings, GuildMemberType yourType, GuildMemberType memberType)
    {
        if (yourType == settings.GuildLeaderType) return ButtonState.Show;
        return yourType == settings.GuildCoLeaderType ? AllowUnless(IsOfficer(settings, memberType)) : ButtonState.Hide;
    }

    /// <param name="memberRank">The member's level as it is stored, counted from 0.</param>
    public static ButtonState MakeLeaderButtonState(GuildSettings settings, GuildMemberType yourType, int memberRank) =>
        yourType == settings.GuildLeaderType ? AllowUnless(memberRank + 1 < settings.CreateRank) : ButtonState.Hide;

    private static ButtonState AllowUnless(bool isForbidden) => isForbidden ? ButtonState.ShowDarkened : ButtonState.Show;

    private static int IndexOf(GuildMemberType type, IReadOnlyList<GuildMemberType> types)
    {
        for (var index = 0; index < types.Count; index++)
            if (types[index] == type) return index;
        return -1;
    }
}
