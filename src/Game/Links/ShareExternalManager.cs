using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Lets the player invite others: copies an invitation to the clipboard.</summary>
public static class ShareExternalManager
{
    /// <summary>How sharing ends, for analytics: nobody can cancel it.</summary>
    public const string AnalyticsResult = "Done";

    private const string CopiedToast = "invitation";

    private static readonly LocalizedString SHARE_COPIED_TITLE = LocalizedString.Create("SHARE_COPIED_TITLE", "Invitation copied");
    private static readonly LocalizedString SHARE_COPIED_BODY = LocalizedString.Create("SHARE_COPIED_BODY", "Paste it wherever your friends will read it.");

    public static void ShareGamer()
    {
        var (settings, name) = (ConfigManager.Data.ShareSheetSettings, ProfileManager.Player?.BasicInfo?.Display);
        // Uses another text for players who haven't chosen a name.
        var body = string.IsNullOrWhiteSpace(name) ? TextOf(settings.NonameBodyId).Format() : TextOf(settings.UsernameBodyId).Format(name);
        Share(body);
    }

    /// <summary>Invites others to the player's guild, if there is one.</summary>
    public static void ShareGuild()
    {
        if (ProfileManager.Player is not { InGuild: true } player) return;
        Share(TextOf(ConfigManager.Data.ShareSheetSettings.GuildBodyId).Format(player.GuildInfo!.Display, player.BasicInfo!.Display));
    }

    private static void Share(string body)
    {
        var address = URLHelper.Complete(ConfigManager.Data.ShareSheetSettings.AndroidUrl);
        // Friends can't reach a server on this machine.
        var isPublic = Uri.TryCreate(address, UriKind.Absolute, out var link) && !link.IsLoopback;
        World.Current.Service<Clipboard>().Text = isPublic ? $"{body} {address}" : body;
        var chrome = ChromeManager.Instance.Chrome;
        // Pressing twice doesn't show a second toast.
        if (!chrome.HasToast(CopiedToast)) chrome.QueueLocalToast(new()
        {
            Guid = CopiedToast, Sprite = World.Current.Service<Assets>().Get<Picture>("pictures/icons/share"), Title = SHARE_COPIED_TITLE,
            Body = SHARE_COPIED_BODY,
        });
    }

    private static LocalizedString TextOf(string id) => ConfigManager.Data.ShareTexts[id].Display;
}
