using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Opens web addresses in the player's browser. If that fails, shows the address so that the player can copy it.
/// </summary>
public static class URLHelper
{
    private static readonly Regex PageName = new(@"\A[a-z]+(\?|\z)");
    private static readonly LocalizedString NoBrowserTitle = LocalizedString.Create("NO_BROWSER_TITLE", "No browser has opened");
    private static readonly LocalizedString NoBrowserBody = LocalizedString.Create("NO_BROWSER_BODY",
        "The address has been copied. Paste it into a browser:\n{0}");

    private static readonly LocalizedString NoServer = LocalizedString.CreateString("There is no server now.");

    /// <summary>Returns the address of a configured link, which may be the name of a page on the game's server, such as "terms".</summary>
    public static string? Complete(string? link) =>
        link is not null && PageName.IsMatch(link) && ServerAddress.Current is { IsKnown: true } server ? server.ForPage(link).AbsoluteUri : link;

    public static void OpenURL(string? link)
    {
        var address = Complete(link);
        if (address is not null && PageName.IsMatch(address))
        {
            ErrorPopup.ShowAlertOne(NoBrowserTitle, NoServer, ErrorPopup.ERROR_POPUP_OK);
            return;
        }
        if (string.IsNullOrEmpty(address) || World.Current.Service<Device>().OpenAddress(address)) return;
        World.Current.Log.Warning($"the address can't be opened: {address.Split('?')[0]}");
        if (!VntPlugins.CanOpenUrlImpl(address)) return;
        World.Current.Service<Clipboard>().Text = address;
        var text = NoBrowserBody.Format(RichText.Escape(address));
        // Another popup would be queued until this one is closed.
        if (PopupManager.Instance.PopupController is AlertViewPopupController { SceneModel: AlertViewPopupModel open } shown)
        {
            open.Notice = text;
            shown.RefreshTextsFromModel();
            shown.AlertView.Arrange();
        }
        else ErrorPopup.ShowAlertOne(NoBrowserTitle, text, ErrorPopup.ERROR_POPUP_OK);
    }
}
