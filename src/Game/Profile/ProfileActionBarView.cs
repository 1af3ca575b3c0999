using QV.Config;
using QV.Profile;
using Vantorial.Engine;
using static QV.GuildUtils;

namespace QV;

/// <summary>What the leader and co-leaders of a guild can do with a member.</summary>
public sealed class ProfileActionBarView : Component, IStaticLocalizer
{
    private static readonly LocalizedString MAKE_LEADER_FORMAT = LocalizedString.Create("MAKE_LEADER_FORMAT", "MAKE {0}");

    private static readonly Color DisabledColor = new(0.55f, 0.55f, 0.55f);

    [Set] public required DarkenButton PromoteButton { get; init; }
    [Set] public required DarkenButton DemoteButton { get; init; }
    [Set] public required DarkenButton KickButton { get; init; }
    [Set] public required DarkenButton LeaderButton { get; init; }

    /// <summary>Says which position the member would get.</summary>
    [Set] public required Label LeaderText { get; init; }

    internal static string MakeLeaderText =>
        MAKE_LEADER_FORMAT.Format(ConfigManager.Data.GuildMemberTypeDisplays[ConfigManager.Data.GuildSettings.GuildLeaderType].Display);

    /// <summary>Shows what the signed-in player may do. Forbidden actions are darker, and their buttons explain why.</summary>
    /// <param name="actions">For each button, in their order: the action, and its explanation.</param>
    public void Setup(Player member, params ReadOnlySpan<(Action Act, Action Explain)> actions)
    {
        var (data, you) = (ConfigManager.Data, ProfileManager.Player.GuildBasicInfo!.MemberType);
        var (settings, type, types) = (data.GuildSettings, DisplayOf(data, member.GuildBasicInfo!.MemberType)!.GuildMemberType, SortedMemberTypes(data));
        ReadOnlySpan<(DarkenButton Button, ButtonState State)> buttons =
        [
            (PromoteButton, PromoteButtonState(settings, you, type, types)), (DemoteButton, DemoteButtonState(settings, you, type, types)),
            (KickButton, KickButtonState(settings, you, type)), (LeaderButton, MakeLeaderButtonState(settings, you, member.Stats?.Level ?? 0)),
        ];
        LeaderText.Text = MakeLeaderText.ToCapitals();
        for (var i = 0; i < buttons.Length; i++)
        {
            var ((button, state), (act, explain)) = (buttons[i], actions[i]);
            button.Object.Active = state != ButtonState.Hide;
            button.RestoreColor();
            if (state == ButtonState.ShowDarkened) button.TintColor(DisabledColor);
            // The tint leaves out the face of the button.
            button.Object.Need<Image>().Color = state == ButtonState.ShowDarkened ? DisabledColor : Color.White;
            button.Setup(_ => (state == ButtonState.Show ? act : explain)());
        }
    }
}
