using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows all kinds of modals, popups and toasts in the gallery.</summary>
public sealed class LayersGallery : Component
{
    private const string Tale =
        "The lamplighter came at dusk, as he did every evening, and found the ninth lantern dark. He looked behind it. "
        + "He looked below it. Then he looked at the moth.\n\n"
        + "\"It was not me,\" said the moth, who still had a little light on his mittens.\n\n"
        + "So they went through the whole theatre together, from the rope loft down to the trap room. They asked the teapot frog, "
        + "who had seen nothing but tea. They asked the scissor crab, who only snipped. Behind the painted sea, where the waves "
        + "are kept on hooks, they found a hole in the air. It had the shape of a lantern, and its edges were cut very clean.\n\n"
        + "\"Somebody is taking pieces,\" said the lamplighter, and put his finger through the hole. On the other side it was cold. "
        + "They hung a sheet over it, so that nobody would fall out of the story, and went to wake Marlow.";

    [Set] public required Picture Icon { get; init; }
    [Set] public required Picture Portrait { get; init; }

    public void Question() => ModalManager.Instance.PushModal(AlertViewModalModel.TwoChoices(
        "Sell the Moth-Wing Fan?", "You get 1,850 gold for it,\nand it will not flutter back.", "KEEP IT", Close, "Sell", Close));

    public void Notice()
    {
        var notice = AlertViewModalModel.OneChoice("This slot is locked", "It opens with your tenth rank.", "I SEE", Close);
        (notice.ShowCloseButton, notice.StretchSingleButton) = (true, true);
        ModalManager.Instance.PushModal(notice);
    }

    public void Story() => ModalManager.Instance.PushModal(AlertViewModalModel.TwoChoices("The ninth lantern", Tale, "LATER", null, "Go on", Close));

    public void Popup() => PopupManager.Instance.LoadPopup(AlertViewPopupModel.TwoChoices(
        "Bring the scenery?", "The next region has to be fetched first. That takes 24 MB.", "LATER", Dismiss, "FETCH", Dismiss,
        "Do not ask again", checkBoxTicked: false, null));

    public void Trouble() => ErrorPopup.NetworkRecoverable(true, NetworkStatusManager.NETWORKSTATUS_CONNECTIONERROR_TITLE!,
        NetworkStatusManager.NETWORKSTATUS_CONNECTIONERROR_DETAILS!, "", null);

    /// <summary>Opens several layers at once.</summary>
    public void Pile()
    {
        Question();
        Notice();
        Popup();
        Trouble();
    }

    public void Hint() => Toast(new() { Sprite = Icon, Title = "A present from Hazel", Body = "Three gems and a very small cactus wait in your inbox." });

    public void RaidBoss() => Toast(new RaidBossToastInfo
    {
        PortraitSprite = Portrait, Body = "Captain Mallow calls for help: the Paper Dragon is awake!", ShowButton = true, ButtonText = "JOIN",
    });

    public void OwnView() => Toast(new TemplateViewToastInfo { Asset = new() { AssetPath = "templates/gallery/questToast" } });

    /// <summary>The chrome is loaded with the first toast.</summary>
    private void Toast(ToastInfo toast) => StartRoutine(Queue(toast));

    private static IEnumerator Queue(ToastInfo toast)
    {
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        ChromeManager.Instance.Chrome.QueueLocalToast(toast);
    }

    private static void Close(object? _) => ModalManager.Instance.PopModal();
    private static void Dismiss(object? _) => PopupManager.Instance.PopPopup();
}
