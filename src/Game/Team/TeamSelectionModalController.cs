using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the teams of a group. A press selects one; teams can also be copied, moved and swapped.</summary>
public sealed class TeamSelectionModalController : ScalingModalController<TeamSelectionModalModel>, ITableDataSource, IStaticLocalizer
{
    private const float MessageSeconds = 3, FadeSeconds = 0.15f;

    private static readonly LocalizedString HEADER_TEXT = LocalizedString.Create("HEADER_TEXT", "SELECT DECK");
    private static readonly LocalizedString REORDER_HEADER_TEXT = LocalizedString.Create("REORDER_HEADER_TEXT", "HOW TO MOVE DECK?");
    private static readonly LocalizedString COPY_FROM_FOOTER_TEXT = LocalizedString.Create("COPY_FROM_FOOTER_TEXT", "Select deck to copy");
    private static readonly LocalizedString COPY_TO_FOOTER_TEXT = LocalizedString.Create("COPY_TO_FOOTER_TEXT", "Select slot to copy to");
    private static readonly LocalizedString REORDER_FROM_FOOTER_TEXT = LocalizedString.Create("REORDER_FROM_FOOTER_TEXT", "Select deck to move");
    private static readonly LocalizedString REORDER_TO_FOOTER_TEXT = LocalizedString.Create("REORDER_TO_FOOTER_TEXT", "Select slot to move deck to");
    private static readonly LocalizedString GROUP_NAME_FORMAT = LocalizedString.Create("GROUP_NAME_FORMAT", "GROUP {0}");
    private static readonly LocalizedString REORDER_BUTTON_NAME_FORMAT = LocalizedString.Create("REORDER_BUTTON_NAME_FORMAT", "REORDER");
    private static readonly LocalizedString COPY_BUTTON_NAME_FORMAT = LocalizedString.Create("COPY_BUTTON_NAME_FORMAT", "COPY");
    private static readonly LocalizedString CANCEL_BUTTON_NAME_FORMAT = LocalizedString.Create("CANCEL_BUTTON_NAME_FORMAT", "CANCEL");
    private static readonly LocalizedString DECK_MOVED_NAME_FORMAT = LocalizedString.Create("DECK_MOVED_NAME_FORMAT", "Deck Moved!");
    private static readonly LocalizedString DECKS_SWAPPED_NAME_FORMAT = LocalizedString.Create("DECKS_SWAPPED_NAME_FORMAT", "Decks Swapped!");
    private static readonly LocalizedString DECK_COPIED_NAME_FORMAT = LocalizedString.Create("DECK_COPIED_NAME_FORMAT", "Deck Copied!");

    private ObjectPool _rows = null!;
    private Routine? _message;

    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The ways to move a team to its new position.</summary>
    [Set] public required SceneObject ReorderLayout { get; init; }

    [Set] public required Label HeaderText { get; init; }
    [Set] public required Label FooterText { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required DarkenButton GroupButton { get; init; }
    [Set] public required DarkenButton CopyButton { get; init; }
    [Set] public required DarkenButton ReorderButton { get; init; }
    [Set] public required DarkenButton SwapButton { get; init; }
    [Set] public required DarkenButton MoveAboveButton { get; init; }
    [Set] public required DarkenButton MoveBelowButton { get; init; }

    private static TeamUtil Teams => TeamUtil.Instance;
    private static int GroupIndex => UIPreferences.Instance.DefaultTeamGroupIndex;

    private static List<Profile.Team> ListedTeams => Teams.GetTeamGroup(GroupIndex).Teams;

    private bool IsCopying => Model.Mode is TeamSelectionMode.CopyFrom or TeamSelectionMode.CopyTo;
    private bool IsReordering => Model.Mode is TeamSelectionMode.ReorderFrom or TeamSelectionMode.ReorderTo or TeamSelectionMode.ReorderToOptions;

    protected override Transform ScaledPanel => Popup;

    public override string GetName() => nameof(TeamSelectionModalController);

    public override SceneModel DebugSceneModel() => new TeamSelectionModalModel(null);

    public override IEnumerator SetupLayout()
    {
        _rows = ObjectPool.Of("team/deck", TableRect.Object, initialSize: 3);
        _rows.OptimizeForUi(3, Popup);
        TableRect.DataSource = this;
        CloseButton.Setup(_ => OnScrimPressedCallback());
        GroupButton.Setup(_ => TeamGroupModalModel.Open(GroupIndex, Model));
        Show(GroupButton, GROUP_NAME_FORMAT.Format(GroupIndex + 1));
        CopyButton.Setup(_ => OnCopyButtonPressed());
        ReorderButton.Setup(_ => OnReorderButtonPressed());
        SwapButton.Setup(_ => OnSwapButtonPressed());
        MoveAboveButton.Setup(_ => OnMoveButtonPressed(above: true));
        MoveBelowButton.Setup(_ => OnMoveButtonPressed(above: false));
        ChangeMode(Model.Mode);
        yield break;
    }

    // --- The list

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => ListedTeams.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => _rows.ReferencedObject.Rect.Size;
    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _rows.PoolObject(obj);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var row = _rows.SpawnObject();
        var team = Teams.GetTeam(GroupIndex, index);
        row.Need<DeckListItem>().SetData(
            team.GetLeaderHero(ProfileManager.Player.Heroes ?? []), () => OnDeckNamePressed(index), Model.Mode, TeamNames.NameOf(team, index),
            highlightText: Model.Source == (GroupIndex, index));
        return row;
    }

    private void OnDeckNamePressed(int teamIndex)
    {
        var deck = (GroupIndex, teamIndex);
        switch (Model.Mode)
        {
            case TeamSelectionMode.ListSelection:
                UIPreferences.Instance.DefaultTeamIndex = teamIndex;
                if (Model.PagingIndicator.IsAlive()) Model.PagingIndicator.SelectedPage = teamIndex;
                ModalManager.Instance.PopModal();
                break;
            case TeamSelectionMode.CopyFrom:
                Model.Source = deck;
                ChangeMode(TeamSelectionMode.CopyTo);
                break;
            case TeamSelectionMode.CopyTo:
                var (group, source) = Model.Source!.Value;
                Change(() =>
                {
                    if (deck != Model.Source) Teams.CopyTeam(Teams.GetTeam(group, source).Clone(), teamIndex, GroupIndex);
                }, DECK_COPIED_NAME_FORMAT);
                break;
            case TeamSelectionMode.ReorderFrom:
                Model.Source = deck;
                ChangeMode(TeamSelectionMode.ReorderTo);
                break;
            case TeamSelectionMode.ReorderTo:
                Model.Target = deck;
                ChangeMode(TeamSelectionMode.ReorderToOptions);
                break;
        }
    }

    // --- The buttons

    /// <summary>During a copy, the button cancels it.</summary>
    private void OnCopyButtonPressed() => ChangeMode(IsCopying ? TeamSelectionMode.ListSelection : TeamSelectionMode.CopyFrom);

    /// <inheritdoc cref="OnCopyButtonPressed"/>
    private void OnReorderButtonPressed() => ChangeMode(IsReordering ? TeamSelectionMode.ListSelection : TeamSelectionMode.ReorderFrom);

    private void OnSwapButtonPressed()
    {
        var ((group, team), (targetGroup, target)) = (Model.Source!.Value, Model.Target!.Value);
        Change(() => Teams.SwapTeams(team, group, target, targetGroup), DECKS_SWAPPED_NAME_FORMAT);
    }

    private void OnMoveButtonPressed(bool above)
    {
        var ((group, team), (_, target)) = (Model.Source!.Value, Model.Target!.Value);
        Change(() => Teams.MoveTeamInGroup(team, above ? target : target + 1, group), DECK_MOVED_NAME_FORMAT);
    }

    private void Change(Action change, LocalizedString message)
    {
        var former = ListedTeams.ToList();
        change();
        ChangeMode(TeamSelectionMode.ListSelection);
        MoveRows(former);
        StartRoutine(SyncAndConfirm($"{message}"));
    }

    /// <summary>Lets rows slide from their former places. Rows of other teams than before fade in.</summary>
    private void MoveRows(List<Profile.Team> former)
    {
        var height = _rows.ReferencedObject.Rect.Height + TableRect.LineSpacing;
        foreach (var path in TableRect.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
        {
            if (path.Index < 0 || TableRect.ItemAt(path) is not { } row) continue;
            var place = former.IndexOf(ListedTeams[path.Index]);
            if (place < 0) row.FadeIn();
            else if (place != path.Index) row.SlideFrom(new(0, (path.Index - place) * height));
        }
    }

    private IEnumerator SyncAndConfirm(string message)
    {
        if (Teams.SyncServerIfNeeded() is { } response)
        {
            yield return response.Blocking();
            if (response.Payload is null) yield break;
        }
        _message?.Stop();
        _message = StartRoutine(ShowForAWhile(message));
    }

    private IEnumerator ShowForAWhile(string message)
    {
        FooterText.Text = message;
        yield return Wait.Seconds(MessageSeconds);
        FooterText.Text = "";
        _message = null;
    }

    // --- Display

    private void ChangeMode(TeamSelectionMode mode)
    {
        Model.Mode = mode;
        if (mode is TeamSelectionMode.ListSelection or TeamSelectionMode.CopyFrom or TeamSelectionMode.ReorderFrom) (Model.Source, Model.Target) = (null, null);
        if (mode != TeamSelectionMode.ListSelection)
        {
            _message?.Stop();
            _message = null;
        }
        if (_message is null) FooterText.Text = PromptFor(mode);
        Show(CopyButton, $"{(IsCopying ? CANCEL_BUTTON_NAME_FORMAT : COPY_BUTTON_NAME_FORMAT)}");
        Show(ReorderButton, $"{(IsReordering ? CANCEL_BUTTON_NAME_FORMAT : REORDER_BUTTON_NAME_FORMAT)}");

        var asksHow = mode == TeamSelectionMode.ReorderToOptions;
        HeaderText.Text = $"{(asksHow ? REORDER_HEADER_TEXT : HEADER_TEXT)}";
        Fade(TableRect.Object, isShown: !asksHow);
        Fade(ReorderLayout, isShown: asksHow);
        // Above and below are places in one group.
        if (asksHow) MoveAboveButton.Object.Active = MoveBelowButton.Object.Active = Model.Source!.Value.Group == Model.Target!.Value.Group;
        if (!asksHow) TableRect.ReloadDataAndUI();
    }

    private static void Fade(SceneObject part, bool isShown)
    {
        if (!isShown && !part.Active) return;
        var group = part.GetOrAdd<Group>();
        if (!part.Active) group.Opacity = 0;
        part.Active = true;
        group.BlocksTouches = isShown;
        group.CancelTweens();
        group.FadeTo(isShown ? 1 : 0, FadeSeconds, then: () => part.Active = isShown);
    }

    private static string PromptFor(TeamSelectionMode mode) => mode switch
    {
        TeamSelectionMode.CopyFrom => $"{COPY_FROM_FOOTER_TEXT}",
        TeamSelectionMode.CopyTo => $"{COPY_TO_FOOTER_TEXT}",
        TeamSelectionMode.ReorderFrom => $"{REORDER_FROM_FOOTER_TEXT}",
        TeamSelectionMode.ReorderTo => $"{REORDER_TO_FOOTER_TEXT}",
        _ => "",
    };

    private static void Show(DarkenButton button, string text) => button.Object.NeedBelow<Label>().Text = text;
}
