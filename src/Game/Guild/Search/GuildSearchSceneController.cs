using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;
using Vantorial.Engine;

namespace QV;

/// <summary>Finds a guild by its name, and suggests some.</summary>
public sealed partial class GuildSearchSceneController : SceneController<GuildSearchSceneModel>, IUpdate, IStaticLocalizer
{
    internal static readonly LocalizedString GUILD_SEARCH_TITLE = LocalizedString.Create("GUILD_SEARCH_TITLE", "JOIN GUILD");

    private static readonly LocalizedString
        SEARCHING_MESSAGE = LocalizedString.Create("SEARCHING_MESSAGE", "Searching..."),
        TRY_AGAIN_MESSAGE = LocalizedString.Create("TRY_AGAIN_MESSAGE", "TRY AGAIN");

    private bool _hasAppeared;

    [Set] public required InputField GuildSearchInputField { get; init; }
    [Set] public required DarkenButton GuildSearchButton { get; init; }

    /// <summary>Shows and changes the place of the suggested guilds.</summary>
    [Set] public required DarkenButton GuildSearchLocationFilter { get; init; }

    [Set] public required DarkenButton RefreshButton { get; init; }

    private static Data Data => ConfigManager.Data;
    private string SearchText => GuildSearchInputField.Text.Trim();

    public override SceneModel DebugSceneModel()
    {
        var model = new GuildSearchSceneModel(fetchImmediate: false);
        model.ShowSuggestions([SampleGuild.Create()]);
        return model;
    }

    public override IEnumerator SetupAssetDependencies()
    {
        if (Data.GuildSettings.GuildSearchBannerPrefab is { Length: > 0 } banner) GuildPromoView.LoadSyncPrefab(banner, AssetLoader);
        if (Model.Response is null) Model.FetchRecommendations(Data.GuildSettings.AnyLocationId);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        GuildSearchInputField.Limit = Data.GuildSettings.MaxDisplayLength;
        GuildSearchInputField.Text = Model.SearchString;
        GuildSearchInputField.Validator = TextInputFilter.ValidateInput;
        GuildSearchInputField.OnChanged.Add(_ => UpdateSearchState());
        GuildSearchInputField.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) OnGuildSearchTapped();
        });
        GuildSearchButton.Setup(_ => OnGuildSearchTapped());
        GuildSearchLocationFilter.Setup(_ => OnLocationButtonPressed());
        RefreshButton.Setup(_ => OnRefreshSuggestionsTapped());
        UpdateSearchState();
        ShowLocation();
        SetupTable();
        yield return Model.Response;
        ShowSuggestions();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidAppear() => _hasAppeared = true;

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        _hasAppeared = false;
        Model.SearchString = SearchText;
        TableRect.SkipUpdateTableRect = true;
        yield break;
    }

    public override void ControllerDidDisappear() => TableRect.RecycleChildren(recycleAll: true);

    /// <summary>A guild may accept the player's application at any time.</summary>
    public void Update()
    {
        if (!_hasAppeared || Model.IsViewable()) return;
        _hasAppeared = false;
        GuildArrival.Welcome(GuildArrival.Joined);
    }

    private void UpdateSearchState() => GuildSearchButton.Disabled = SearchText == "";

    private void OnGuildSearchTapped()
    {
        if (SearchText != "") StartRoutine(Search(SearchText));
    }

    private IEnumerator Search(string text)
    {
        var response = ThriftServer.Instance.SendWithErrors(new GuildSearchRequest(text));
        yield return response.Blocking($"{SEARCHING_MESSAGE}");
        var guild = response.Payload?.Guild;
        Analytics.Instance.GuildSearch(text, guild);
        if (guild is not null) OnGuildTapped(guild);
        else if (response.Error is null or { ErrorReason: ErrorReason.Guild_NotFound }) GuildErrors.ShowNotFound(text, $"{TRY_AGAIN_MESSAGE}");
        else yield return GuildErrors.Explain(response.Error);
    }

    private static void OnGuildTapped(object? guild)
    {
        var info = (GuildInfo)guild!;
        Analytics.Instance.GuildNavigation(Scene.GuildSearch, Scene.GuildDetails, $"View|{Analytics.SerializedGuildInfo(info)}");
        SceneManager.Instance.PushScene(GuildDetailsSceneModel.ViewPublicGuild(info, [], fromInvite: false));
    }

    private void OnRefreshSuggestionsTapped() => StartRoutine(FetchSuggestions(Model.LocationId));

    private IEnumerator FetchSuggestions(string locationId)
    {
        Model.FetchRecommendations(locationId);
        yield return Model.Response!.Blocking($"{SEARCHING_MESSAGE}");
        ShowSuggestions();
        TableRect.PlayRowEntrance();
        TableRect.ScrollTarget = 1;
    }

    private void OnLocationButtonPressed() => LocationPicker.Open(Model.LocationId, showAny: true).Then(this, locationId =>
    {
        if (locationId == Model.LocationId) return;
        Model.LocationId = locationId;
        ShowLocation();
        OnRefreshSuggestionsTapped();
    });
}
