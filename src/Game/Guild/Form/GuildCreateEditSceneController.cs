using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;
using Vantorial.Engine;

namespace QV;

/// <summary>The form with all that a guild's leader decides: names, texts, emblem, place, and who may join.</summary>
public sealed class GuildCreateEditSceneController : SceneController<GuildCreateEditSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString
        GUILD_CREATE_TITLE2 = LocalizedString.Create("GUILD_CREATE_TITLE2", "CREATE GUILD"),
        GUILD_CREATE_TITLE = LocalizedString.Create("GUILD_CREATE_TITLE", "EDIT PROFILE"),
        SAVING = LocalizedString.Create("SAVING", "SAVING...");

    private static readonly LocalizedString
        GUILD_CREATE_NOTAFFORD_TITLE = LocalizedString.Create("GUILD_CREATE_NOTAFFORD_TITLE", "NEED MORE {0}"),
        GUILD_CREATE_NOTAFFORD_BODY = LocalizedString.Create("GUILD_CREATE_NOTAFFORD_BODY", "Guild Creation costs {0}, your current balance is {1}."),
        GUILD_CREATING = LocalizedString.Create("GUILD_CREATING", "CREATING..."),
        GUILD_CREATE_LOCKED_FORMAT = LocalizedString.Create("GUILD_CREATE_LOCKED_FORMAT", "Found a guild at Rank {0}"),
        GUILD_NAME_TAKEN = LocalizedString.Create("GUILD_NAME_TAKEN", "guild name taken"),
        GUILD_TAG_TAKEN = LocalizedString.Create("GUILD_TAG_TAKEN", "guild tag taken"),
        REQUIRED = LocalizedString.Create("REQUIRED", "required");

    private const int ShortRoom = 10;
    private const float EmblemScale = 2.6f, EmblemSeconds = 0.4f;

    /// <summary>All that players see who may found a guild.</summary>
    [Set] public required SceneObject UnlockedGroup { get; init; }
    [Set] public required SceneObject LockedGroup { get; init; }
    [Set] public required Label LockedText { get; init; }

    [Set] public required LimitedTextField DisplayInput { get; init; }
    [Set] public required LimitedTextField TagInput { get; init; }
    [Set] public required LimitedTextField DescriptionInput { get; init; }
    [Set] public required LimitedTextField AnnouncementInput { get; init; }

    /// <summary>Shows the emblem, the place and who may join.</summary>
    [Set] public required GuildInfoView GuildView { get; init; }
    [Set] public required DarkenButton EmblemButton { get; init; }
    [Set] public required SceneObject EmblemPicture { get; init; }
    [Set] public required DarkenButton LocationButton { get; init; }
    [Set] public required Label LocationText { get; init; }
    [Set] public required Label LocationErrorText { get; init; }

    /// <summary>Shown while no place is chosen.</summary>
    [Set] public required SceneObject LocationPin { get; init; }

    [Set] public required DarkenButton JoinArrowLeft { get; init; }
    [Set] public required DarkenButton JoinArrowRight { get; init; }

    [Set] public required DarkenButton CreateButton { get; init; }
    [Set] public required AsyncImage PriceIcon { get; init; }
    [Set] public required Label PriceText { get; init; }
    [Set] public required DarkenButton CancelButton { get; init; }
    [Set] public required DarkenButton SaveButton { get; init; }

    private static Data Data => ConfigManager.Data;
    private static GuildSettings Settings => Data.GuildSettings;
    private static Player Player => ProfileManager.Player;
    private GuildInfo Guild => Model.GuildInfo;

    public override SceneModel DebugSceneModel()
    {
        SampleGuild.Join();
        return new GuildCreateEditSceneModel(Player.GuildInfo, isCreate: false);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        var isLocked = Model.IsCreate && !Player.UnlockedCreateGuild;
        (UnlockedGroup.Active, LockedGroup.Active) = (!isLocked, isLocked);
        LockedText.Text = GUILD_CREATE_LOCKED_FORMAT.Format(Settings.CreateRank);
        if (isLocked) yield break;
        SetupFoot();
        SetupFields();
        EmblemButton.Setup(_ => EmblemPicker.Open().Then(this, emblem =>
        {
            Guild.GuildEmblemId = emblem.Id;
            StartRoutine(ShowEmblem(emblem.Place));
        }));
        LocationButton.Setup(_ => LocationPicker.Open(Guild.LocationId, showAny: false).Then(this, id =>
        {
            Guild.LocationId = id;
            LocationErrorText.Text = "";
            ShowGuild();
        }));
        JoinArrowLeft.Setup(_ => OnJoinArrowPressed(-1));
        JoinArrowRight.Setup(_ => OnJoinArrowPressed(1));
        LocationErrorText.Text = "";
        ShowGuild();
        StartRoutine(SetupTutorial());
    }

    private void SetupFoot()
    {
        var isCreate = Model.IsCreate;
        (CreateButton.Object.Active, CancelButton.Object.Active, SaveButton.Object.Active) = (isCreate, !isCreate, !isCreate);
        CreateButton.Setup(_ => OnCreateButtonPressed());
        CancelButton.Setup(_ => BackButtonCallback());
        SaveButton.Setup(_ => OnSaveButtonPressed());
        var price = Settings.GuildCreateCurrencyCost;
        PriceIcon.Object.Active = PriceText.Object.Active = price > 0;
        PriceText.Text = Util.Format("{0:N0}", price);
        if (price > 0) PriceIcon.Setup(Data.Currencies[Settings.GuildCreateCurrencyId!].Asset);
    }

    private void SetupFields()
    {
        DisplayInput.Complaint = name => name != "" && name == Model.LastUsedInvalidDisplay ? $"{GUILD_NAME_TAKEN}" : null;
        TagInput.Complaint = tag => tag != "" && tag == Model.LastUsedInvalidTag ? $"{GUILD_TAG_TAKEN}" : null;
        DisplayInput.Setup(Guild.Display, Settings.MinDisplayLength, Settings.MaxDisplayLength, TextInputFilter.ValidateInput, ShortRoom);
        TagInput.Setup(Guild.DisplayTag, Settings.MinDisplayTagLength, Settings.MaxDisplayTagLength, TextInputFilter.ValidateInput, ShortRoom);
        DescriptionInput.Setup(Guild.Description, Settings.MinDescriptionLength, Settings.MaxDescriptionLength, TextInputFilter.ValidateInputAllowEmoji);
        AnnouncementInput.Setup(Guild.Announcement, Settings.MinAnnouncementLength, Settings.MaxAnnouncementLength, TextInputFilter.ValidateInputAllowEmoji);
    }

    private void ShowGuild()
    {
        GuildView.Setup(Guild, AssetLoader, []);
        LocationPin.Active = Guild.LocationId == "";
        if (Guild.LocationId == "") LocationText.Text = $"{LocationPicker.CHOOSE_LOCATION}";
    }

    /// <summary>Lets the new emblem fly to its place as soon as the dialog no longer covers it.</summary>
    private IEnumerator ShowEmblem(CardPlace from)
    {
        while (ModalManager.Instance.ModalController is not null) yield return null;
        ShowGuild();
        EmblemPicture.Rect.FlyFrom(from);
    }

    private void OnJoinArrowPressed(int step)
    {
        var joinTypes = Data.GuildJoinTypeDisplays.Values.OrderBy(static display => display.DisplayOrder).Select(static display => display.GuildJoinType)
            .ToList();
        var index = joinTypes.IndexOf(Guild.JoinType) + step;
        Guild.JoinType = joinTypes[index < 0 ? ^1 : index < joinTypes.Count ? index : 0];
        ShowGuild();
    }

    /// <summary>Checks all fields, so that each shows its state.</summary>
    private bool IsValid()
    {
        var isValid = true;
        foreach (var field in new[] { DisplayInput, TagInput, DescriptionInput, AnnouncementInput }) isValid &= field.Check(checkMin: true);
        if (Guild.LocationId != "") return isValid;
        LocationErrorText.Text = $"{REQUIRED}";
        return false;
    }

    private void TakeTexts()
    {
        Guild.Display = DisplayInput.Value;
        Guild.DisplayTag = TagInput.Value;
        Guild.Description = DescriptionInput.Value;
        Guild.Announcement = AnnouncementInput.Value;
    }

    private void OnCreateButtonPressed()
    {
        var cost = Settings.GuildCreateCurrencyCost;
        if (cost > 0 && AmountOf(Settings.GuildCreateCurrencyId!) < cost) ShowNotAffordableUI(Settings.GuildCreateCurrencyId!, cost);
        else if (IsValid())
        {
            TakeTexts();
            StartRoutine(Create());
        }
    }

    private IEnumerator Create()
    {
        var response = ThriftServer.Instance.SendWithErrors(new GuildCreateRequest(Guild.Display, Guild.DisplayTag, Guild.Description, Guild.JoinType,
            Guild.LocationId, Guild.GuildEmblemId)
        {
            Announcement = Guild.Announcement,
        });
        yield return response.Blocking($"{GUILD_CREATING}");
        if (response.Error is { } error) yield return ShowRefusal(error);
        else if (Player.InGuild)
        {
            Analytics.Instance.GuildCreate(Player.GuildInfo!);
            yield return GrowEmblem();
            GuildArrival.Welcome(GuildArrival.Founded);
        }
    }

    /// <summary>Lets the emblem grow over the whole form.</summary>
    private IEnumerator GrowEmblem()
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        EmblemButton.Object.SiblingIndex = EmblemButton.Object.Parent!.Children.Count - 1;
        EmblemPicture.SiblingIndex = EmblemPicture.Parent!.Children.Count - 1;
        if (World.Renderer.TryToLocal(EmblemPicture.Parent.Transform, CardPlace.Of(UnlockedGroup.Rect).Middle, out var middle))
            EmblemPicture.Transform.MoveTo(new Vector3(middle, 0), EmblemSeconds, Ease.Out);
        EmblemPicture.Transform.ScaleTo(EmblemScale, EmblemSeconds, Ease.BackOut);
        yield return Wait.Seconds(EmblemSeconds);
    }

    private void OnSaveButtonPressed()
    {
        if (!IsValid()) return;
        TakeTexts();
        StartRoutine(Save());
    }

    private IEnumerator Save()
    {
        var before = Player.GuildInfo;
        var response = ThriftServer.Instance.SendWithErrors(GuildCreateEditSceneModel.EditRequest(Guild));
        yield return response.Blocking($"{SAVING}");
        if (response.Error is { } error)
        {
            yield return ShowRefusal(error);
            yield break;
        }
        if (response.Payload is null) yield break;
        SceneManager.Instance.UpdateNavigationStackWithPlayerGuild();
        if (before is not null && Player.GuildInfo is { } after) Analytics.Instance.GuildEdit(after, before);
        SceneManager.Instance.PopScene();
    }

    /// <summary>Names that are taken are shown at their fields.</summary>
    private IEnumerator ShowRefusal(Error error)
    {
        if (error.ErrorReason is ErrorReason.Guild_DisplayTaken or ErrorReason.Guild_DisplayAndTagTaken) Model.LastUsedInvalidDisplay = Guild.Display;
        if (error.ErrorReason is ErrorReason.Guild_DisplayTagTaken or ErrorReason.Guild_DisplayAndTagTaken) Model.LastUsedInvalidTag = Guild.DisplayTag;
        return IsValid() ? GuildErrors.Explain(error) : RoutineUtil.Nothing();
    }

    private static long AmountOf(string currency) => Player.GetCurrency(currency)?.AmountNow ?? 0;

    private static void ShowNotAffordableUI(string currencyId, long cost)
    {
        if (currencyId == Data.Settings.HardCurrencyId) NavigationUtil.Open(NavigationUtil.Need("Store/Gem"));
        else if (currencyId == Data.Settings.StaminaCurrencyId) NavigationUtil.Open(NavigationUtil.Need("Store/Stamina"));
        else ErrorPopup.ShowAlertOne(GUILD_CREATE_NOTAFFORD_TITLE.Format($"{Data.Currencies[currencyId].Display}".ToCapitals()),
            GUILD_CREATE_NOTAFFORD_BODY.Format(Util.Format("{0:N0}", cost), Util.Format("{0:N0}", AmountOf(currencyId))),
            $"{LocalizedButtonStrings.OK_UPPERCASE}");
    }
}
