using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A toy till, and the receipt that comes out of it.</summary>
public sealed class PurchasePopupController : PopupController<PurchasePopupModel>, IUpdate, IStaticLocalizer
{
    private static readonly LocalizedString OfferedTitle = LocalizedString.CreateString("The Pretend Till");
    private static readonly LocalizedString OfferedText =
        LocalizedString.CreateString("There is no real shop in this copy of the game.<br>The till rings, and you keep your money.");
    private static readonly LocalizedString PendingTitle = LocalizedString.CreateString("One moment...");
    private static readonly LocalizedString PendingText =
        LocalizedString.CreateString("The drawer is counting its buttons.<br>If you close the game now, your purchase will wait for you at the next start.");
    private static readonly LocalizedString FailedTitle = LocalizedString.CreateString("The drawer is stuck");
    private static readonly LocalizedString FailedText = LocalizedString.CreateString("You got nothing, and you paid nothing.<br>A good knock usually helps.");
    private static readonly LocalizedString UnansweredText =
        LocalizedString.CreateString("The till hasn't said whether it rang.<br>Knock again: nothing is sold twice.");
    private static readonly LocalizedString RestoredTitle = LocalizedString.CreateString("Found in the drawer");
    private static readonly LocalizedString RestoredText = LocalizedString.CreateString("These were yours already.<br>Now they are back with you.");
    private static readonly LocalizedString EmptyText = LocalizedString.CreateString("The drawer is empty.");
    private static readonly LocalizedString NotNow = LocalizedString.CreateString("NOT NOW");
    private static readonly LocalizedString RingItUp = LocalizedString.CreateString("RING IT UP");
    private static readonly LocalizedString LeaveIt = LocalizedString.CreateString("LEAVE IT");
    private static readonly LocalizedString TryAgain = LocalizedString.CreateString("TRY AGAIN");
    private static readonly LocalizedString Greeting =
        LocalizedString.CreateString("No card, no account, no bill.<br>What you get is real, as far as this theatre goes.");
    private static readonly LocalizedString TooDear = LocalizedString.CreateString("That is more than your pocket money. You get {0} more every week.");

    /// <summary>The receipt is printed in jerks.</summary>
    private const int Jerks = 4;

    private const float PrintTime = 0.3f, HopTime = 0.08f, Hop = 3;

    private PurchaseState? _shown;

    [Set] public required LayoutRect Receipt { get; init; }
    [Set] public required LayoutRect Till { get; init; }
    [Set] public required SceneObject OpenDrawer { get; init; }
    [Set] public required Label Display { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Body { get; init; }

    /// <summary>The stamps above and below the articles. One of them is shown.</summary>
    [Set] public required SceneObject UpperStamp { get; init; }

    [Set] public required SceneObject LowerStamp { get; init; }
    [Set] public required LayoutElement ArticleRoom { get; init; }

    /// <summary>The first article, which is copied for others.</summary>
    [Set] public required PurchaseArticle Article { get; init; }

    /// <summary>What the player would pay, and pays.</summary>
    [Set] public required SceneObject Bill { get; init; }

    [Set] public required Label Price { get; init; }
    [Set] public required SceneObject AllowanceLine { get; init; }
    [Set] public required Label Allowance { get; init; }
    [Set] public required Label Remark { get; init; }
    [Set] public required SceneObject Buttons { get; init; }
    [Set] public required DarkenButton LeaveButton { get; init; }
    [Set] public required Label LeaveText { get; init; }
    [Set] public required DarkenButton BuyButton { get; init; }
    [Set] public required Label BuyText { get; init; }

    /// <summary>Their objects are named after the choices.</summary>
    [Set] public required SceneObject DeveloperButtons { get; init; }

    public override string GetName() => nameof(PurchasePopupController);

    public override SceneModel DebugSceneModel() => new PurchasePopupModel(ConfigManager.Data.IapProducts.Values.First().VendorProductId, 499, 500);

    public override IEnumerator SetupLayout()
    {
        foreach (var look in Model.Articles.Skip(1)) Article.Object.Copy(Article.Object.Parent!).Need<PurchaseArticle>().Setup(look);
        if (Model.Articles is [var first, ..]) Article.Setup(first);
        else Article.Object.Active = false;
        ArticleRoom.PreferredHeight = ArticleRoom.MinHeight =
            Math.Clamp(Model.Articles.Count, 0, PurchaseArticle.MostShown) * PurchaseArticle.Distance - PurchaseArticle.Gap;
        ShowState();
        Receipt.AnchoredPosition = Above(1);
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        for (var jerk = 1; jerk <= Jerks; jerk++)
        {
            yield return Wait.Unscaled(PrintTime / Jerks);
            Receipt.AnchoredPosition = Above(1 - (float)jerk / Jerks);
        }
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition) { yield return Receipt.MoveTo(Above(1), PrintTime, Ease.In, unscaled: true); }

    public override void OnScrimPressedCallback()
    {
        if (Model.State != PurchaseState.Pending) Leave();
    }

    public void Update()
    {
        if (SceneModel is null) return;
        if (_shown is not null && _shown != Model.State) ShowState();
        Model.CloseIfDone();
    }

    private Vector2 Above(float share) => new(0, Receipt.Height * share);

    private void Leave()
    {
        Model.Answer(PurchaseChoice.Cancel);
        if (Model.State == PurchaseState.Restored) Model.Close();
    }

    private void ShowState()
    {
        var (model, state) = (Model, Model.State);
        _shown = state;
        var isTooDear = model.Allowance < model.Price;
        (Title.Text, Body.Text, Display.Text) = state switch
        {
            PurchaseState.Pending => ($"{PendingTitle}", $"{PendingText}", "..."),
            PurchaseState.Failed => ($"{FailedTitle}", $"{(model.MayBeOrdered ? UnansweredText : FailedText)}", "Err"),
            PurchaseState.Restored =>
                ($"{RestoredTitle}", $"{(model.Articles.Count > 0 ? RestoredText : EmptyText)}", Util.Format("{0}", model.Articles.Count)),
            _ => ($"{OfferedTitle}", $"{OfferedText}", Util.Format("{0:N2}", 0m)),
        };
        OpenDrawer.Active = state == PurchaseState.Restored;
        UpperStamp.Active = Bill.Active = Remark.Object.Active = state == PurchaseState.Offered;
        LowerStamp.Active = !UpperStamp.Active;
        Price.Text = LocalBilling.Write(model.Price);
        AllowanceLine.Active = model.Allowance is not null;
        Allowance.Text = LocalBilling.Write(model.Allowance ?? 0);
        Remark.Text = isTooDear ? TooDear.Format(LocalBilling.Write(ProtocolConstants.BillingWeeklyAllowance)) : $"{Greeting}";
        foreach (var article in Article.Object.Parent!.GetAllBelow<PurchaseArticle>()) article.ShowState(state);

        Buttons.Active = state != PurchaseState.Pending;
        LeaveButton.Object.Active = state != PurchaseState.Restored;
        LeaveText.Text = $"{(state == PurchaseState.Failed ? LeaveIt : NotNow)}";
        LeaveButton.Setup(_ => Leave());
        BuyText.Text = $"{state switch { PurchaseState.Failed => TryAgain, PurchaseState.Restored => LocalizedButtonStrings.OK_UPPERCASE, _ => RingItUp }}";
        BuyButton.Disabled = isTooDear;
        BuyButton.Setup(_ => Press(PurchaseChoice.Buy));
        DeveloperButtons.Active = state == PurchaseState.Offered && DebugOptions.ShowDebugOptions;
        foreach (var button in DeveloperButtons.GetAllBelow<DarkenButton>()) button.Setup(_ => Press(Enum.Parse<PurchaseChoice>(button.Name)));
        World.Layout.Rebuild(Receipt);
    }

    private void Press(PurchaseChoice choice)
    {
        if (Model.State == PurchaseState.Restored)
        {
            Leave();
            return;
        }
        AudioManager.Instance.PlayInterface(InterfaceSound.Coins);
        Till.MoveTo(Till.AnchoredPosition + new Vector2(0, Hop), HopTime, Ease.Out,
            then: () => Till.MoveTo(Till.AnchoredPosition - new Vector2(0, Hop), HopTime, Ease.In, unscaled: true), unscaled: true);
        Model.Answer(choice);
    }
}
