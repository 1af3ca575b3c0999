using System.Collections;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

// The guild and its announcement.
public sealed partial class GuildChatSceneController
{
    /// <summary>The height of the header without an announcement, and what surrounds the text of one.</summary>
    private const float FoldedHeight = 66, NoteMargins = 24, HeaderMargins = 10;

    /// <summary>The margin below the text, and the line for the button that folds it.</summary>
    private const float BottomMargin = 11, ButtonLine = 17;

    /// <summary>Longer texts show one line less, and a button in its place.</summary>
    private const int FoldedLines = 3;

    /// <summary>The font size of announcements that take more than half of the screen.</summary>
    private const float SmallestUnfolded = 8;

    private ChatMode _chatMode;

    [Set] public required LayoutRect GuildChatHeader { get; init; }
    [Set] public required GuildInfoView GuildView { get; init; }
    [Set] public required Label GuildName { get; init; }
    [Set] public required GuildChatBadgeView BadgeView { get; init; }

    /// <summary>The note with the announcement. A press unfolds it.</summary>
    [Set] public required DarkenButton AnnouncementNote { get; init; }

    [Set] public required Label AnnouncementText { get; init; }

    /// <summary>Edits the announcement.</summary>
    [Set] public required DarkenButton AnnounceButton { get; init; }

    [Set] public required DarkenButton ShowMoreButton { get; init; }
    [Set] public required DarkenButton ShowLessButton { get; init; }

    private void ShowGuild()
    {
        GuildView.Setup(Model.Guild, AssetLoader, []);
        GuildName.Text = Model.Guild?.Display ?? "";
        ShowOnlineMembers();
        var announcement = Model.Guild?.Announcement?.Trim() ?? "";
        AnnouncementText.Text = announcement == "" ? $"{ANNOUNCEMENT_PLACEHOLDER}" : announcement;
        AnnouncementNote.Object.Active = announcement != "" || IsLeader;
        AnnounceButton.Object.Active = IsLeader;
        AnnouncementText.Rect.OffsetMax = AnnouncementText.Rect.OffsetMax with { X = IsLeader ? -52 : -18 };
        AnnounceButton.Setup(_ => OnAnnouncePressed());
        AnnouncementNote.Setup(_ => Unfold(_chatMode == ChatMode.HeaderMinimized));
        ShowMoreButton.Setup(_ => Unfold(isUnfolded: true));
        ShowLessButton.Setup(_ => Unfold(isUnfolded: false));
        _chatMode = TextHeight > FoldedTextHeight ? ChatMode.HeaderMinimized : ChatMode.None;
        LayoutChatHeaderAndTableRect();
    }

    private void ShowOnlineMembers() => BadgeView.SetupWithSceneModel(Model, AssetLoader, [], Player);

    private float TextHeight => AnnouncementText.GetPreferredSize(AnnouncementText.Rect.Width).Y;
    private float FoldedTextHeight => AnnouncementText.FontSize * AnnouncementText.LineHeight * FoldedLines * 1.4f;

    private void Unfold(bool isUnfolded)
    {
        if (_chatMode == ChatMode.None) return;
        _chatMode = isUnfolded ? ChatMode.HeaderMaximized : ChatMode.HeaderMinimized;
        LayoutChatHeaderAndTableRect();
        FollowHeight();
    }

    /// <summary>The header takes at most half of the screen.</summary>
    private void LayoutChatHeaderAndTableRect()
    {
        ShowMoreButton.Object.Active = _chatMode == ChatMode.HeaderMinimized;
        ShowLessButton.Object.Active = _chatMode == ChatMode.HeaderMaximized;
        AnnouncementText.SmallestSize = _chatMode == ChatMode.HeaderMaximized ? SmallestUnfolded : 0;
        AnnouncementText.Rect.OffsetMin = AnnouncementText.Rect.OffsetMin with { Y = BottomMargin + (_chatMode == ChatMode.None ? 0 : ButtonLine) };
        var height = FoldedHeight;
        if (AnnouncementNote.Object.Active)
        {
            var text = _chatMode == ChatMode.HeaderMaximized ? TextHeight + ButtonLine : FoldedTextHeight;
            var note = MathF.Min(text + NoteMargins, MainPanel!.Height / 2 - FoldedHeight - HeaderMargins);
            AnnouncementNote.Rect.SetSize(Axis.Vertical, note);
            height += note + HeaderMargins;
        }
        GuildChatHeader.SetSize(Axis.Vertical, height);
        TableRect.Rect.OffsetMax = TableRect.Rect.OffsetMax with { Y = -height };
    }

    private void OnAnnouncePressed() => StartRoutine(InputGuildCustomMessage.Write("EditAnnouncement", $"{GUILD_ANNOUNCEMENT}", input =>
    {
        var settings = Data.GuildSettings;
        input.Setup($"{PIN_ANNOUNCEMENT}", $"{ANNOUNCEMENT_PLACEHOLDER}", Model.Guild?.Announcement, sendDefaultTextIfBlank: false,
            settings.MinAnnouncementLength, settings.MaxAnnouncementLength, allowsEmoji: true);
        input.ShowLabel(ANNOUNCEMENT_MAX.Format(settings.MaxAnnouncementLength));
    }, SaveAnnouncement));

    private IEnumerator SaveAnnouncement(string announcement, Action<Error?> refused)
    {
        if (Player.GuildInfo is not { } before) yield break;
        var edited = before.CopySelf();
        edited.Announcement = announcement;
        var response = ThriftServer.Instance.Send(GuildCreateEditSceneModel.EditRequest(edited));
        yield return response.Blocking($"{GuildCreateEditSceneController.SAVING}");
        SceneManager.Instance.UpdateNavigationStackWithPlayerGuild();
        if (response.Payload is not null && Player.GuildInfo is { } after) Analytics.Instance.GuildEdit(after, before);
        ShowGuild();
        FollowHeight();
        if (response.Payload is not null) yield break;
        // The player may no longer lead the guild.
        yield return ThriftServer.Instance.Send(new PollSocialDataRequest(), muteError: true);
        if (IsLeader) refused(null);
    }
}
