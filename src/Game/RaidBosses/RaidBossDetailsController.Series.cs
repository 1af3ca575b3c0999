using Vantorial.Engine;

namespace QV;

// The other bosses of a series. They are listed below the boss, and can be folded away.
public sealed partial class RaidBossDetailsController
{
    private const float AccordionTime = 0.3f, AccordionDelay = 0.1f;

    private void ShowSeries()
    {
        var others = Boss.MultiBossParent is { } group ? group.Killed.Concat(group.Alive).Where(boss => boss.Id != Boss.Id).ToList() : [];
        Nameplates.Active = others.Count > 0;
        if (others.Count == 0) return;
        foreach (var other in others)
            AssetLoader.NeedAsset<ObjectTemplate>(ConfigBoss.MultiBoss!.DetailsAssetId).Make(Nameplates).Need<RaidBossInstanceView>()
                .Setup(other, AssetLoader, other.ConfigRaidBoss!.DetailsTemplateIds);
        foreach (var button in _stats.Object.GetAllBelow<MultiBossRow>(inactiveToo: true)) button.Object.Need<DarkenButton>().Setup(_ => ToggleAccordion());
        // They unfold after the screen has opened, or are open at once if the page is scrolled, since it would jump otherwise.
        ShowAccordion(Model.AccordionExpanded && Model.VerticalNormalizedPosition < 1 ? 1 : 0);
    }

    public override void ControllerDidAppear()
    {
        if (Nameplates.Active && Model.AccordionExpanded && Nameplates.Need<Group>().Opacity == 0)
            Nameplates.Rect.Count(0, 1, AccordionTime, ShowAccordion, Ease.InOut, AccordionDelay);
    }

    private void ToggleAccordion()
    {
        Model.AccordionExpanded = !Model.AccordionExpanded;
        Nameplates.Rect.CancelTweens();
        var from = Nameplates.Need<Group>().Opacity;
        var to = Model.AccordionExpanded ? 1 : 0;
        Nameplates.Rect.Count(from, to, AccordionTime * Math.Abs(to - from), ShowAccordion, Ease.InOut);
    }

    /// <param name="state">From 0, if the plates are folded away, to 1.</param>
    private void ShowAccordion(float state)
    {
        const int PlatesInRow = 2;
        const float RowHeight = 42;
        var rows = (Nameplates.Children.Count + PlatesInRow - 1) / PlatesInRow;
        Nameplates.Need<Group>().Opacity = state;
        Nameplates.Rect.SetSize(Axis.Vertical, rows * RowHeight * state);
        foreach (var row in _stats.Object.GetAllBelow<MultiBossRow>(inactiveToo: true)) row.Arrow.Transform.LocalScale = new(1, state > 0.5f ? 1 : -1, 1);
        // The group around it doesn't notice changes of fixed sizes.
        World.Layout.Rebuild(Page.Content);
    }
}
