using System.Collections;
using QV.Config;
using QV.Protocol.Guild;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the player choose and edit the letter to a member who is removed from the guild.</summary>
public sealed class KickMessageController : ModalController<KickMessageModalModel>, IStaticLocalizer
{
    private const float AnimateDuration = 0.25f;

    /// <summary>In letters, for the name of the guild.</summary>
    private const string GuildNameSymbol = "{GuildName}";

    private static readonly LocalizedString KICKING_SPINNER_TEXT = LocalizedString.CreateString("Kicking...");

    private int _presetIndex;

    [Set] public required LayoutRect Panel { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required DarkenButton ContinueButton { get; init; }
    [Set] public required DarkenButton LeftButton { get; init; }
    [Set] public required DarkenButton RightButton { get; init; }
    [Set] public required Label SubTitle { get; init; }
    [Set] public required Label PresetTitle { get; init; }
    [Set] public required LimitedTextField Message { get; init; }

    private static Data Data => ConfigManager.Data;
    private static GuildSettings Settings => Data.GuildSettings;

    private List<string> Presets => Settings.KickPresetMessages ?? [];
    private PresetMessage? Preset => Presets.Count > 0 ? Data.PresetMessages?.GetValueOrDefault(Presets[_presetIndex]) : null;
    private string PresetBody => $"{Preset?.Body}".Replace(GuildNameSymbol, Model.Member.GuildInfo?.Display, StringComparison.Ordinal).Trim();

    /// <summary>Below the window.</summary>
    private System.Numerics.Vector2 Away => new(0, -(Rect.Height + Panel.Height) / 2);

    public override string GetName() => nameof(KickMessageController);

    public override SceneModel DebugSceneModel()
    {
        SampleGuild.Join();
        var (you, mate) = (ProfileManager.Player, ProfileManager.Player.GuildMembers![^1]);
        return new KickMessageModalModel(new()
        {
            BasicInfo = new(mate.GamerId, mate.Display, mate.LastActivity, 0, 0, "", "", false),
            GuildInfo = you.GuildInfo, GuildBasicInfo = mate.GuildBasicInfo,
        });
    }

    public override IEnumerator SetupLayout()
    {
        var (member, own) = (Model.Member, ProfileManager.Player.GuildBasicInfo?.MemberType);
        var rank = GuildUtils.DisplayOf(Data, member.GuildBasicInfo?.MemberType);
        SubTitle.Text = (own == Settings.GuildLeaderType ? rank?.LeaderKickMemberFormat : rank?.CoLeaderKickMemberFormat)
            ?.Format(RichText.Escape(member.BasicInfo!.Display)) ?? "";
        CloseButton.Setup(static _ => ModalManager.Instance.PopModal());
        ContinueButton.Setup(_ => StartRoutine(Kick()));
        LeftButton.Setup(_ => ChoosePreset(_presetIndex - 1));
        RightButton.Setup(_ => ChoosePreset(_presetIndex + 1));
        Message.Field.OnChanged.Add(_ => UpdateState());
        Message.Setup("", 1, Settings.KickMessageMaxLength, TextInputFilter.ValidateInput);
        ChoosePreset(0);
        Panel.AnchoredPosition = Away;
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return Panel.MoveTo(default, AnimateDuration, Ease.BackOut, unscaled: true);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return Panel.MoveTo(Away, AnimateDuration, Ease.In, unscaled: true);
    }

    public override void OnScrimPressedCallback()
    {
        if (Model.ScrimTappedCallback is { } tapped) tapped();
        else base.OnScrimPressedCallback();
    }

    private void UpdateState() => ContinueButton.Disabled = Message.Value == "" || !Message.Check(checkMin: false);

    private void ChoosePreset(int index)
    {
        if (Presets.Count > 0) _presetIndex = (index + Presets.Count) % Presets.Count;
        (PresetTitle.Text, Message.Field.Text) = ($"{Preset?.ModalPromptTitle}", PresetBody);
        UpdateState();
    }

    private IEnumerator Kick()
    {
        var gamerId = Model.Member.BasicInfo!.GamerId;
        var response = ThriftServer.Instance.SendWithErrors(new GuildKickMemberRequest(gamerId)
        {
            PresetMessageId = Preset?.PresetMessageId, CustomMessageBody = Message.Value == PresetBody ? null : Message.Value,
        });
        yield return response.Blocking($"{KICKING_SPINNER_TEXT}");
        if (response.Error is { } error)
        {
            yield return GuildErrors.Explain(error);
            yield break;
        }
        if (response.Payload is null) yield break;
        if (ProfileManager.Player?.GuildInfo is { } guild) Analytics.Instance.GuildKick(guild, gamerId, $"{Scene.KickMessageModal}");
        SceneManager.Instance.UpdateNavigationStackWithPlayerGuild();
        Model.KickButtonCallback?.Invoke(null);
        ModalManager.Instance.PopModal();
    }
}
