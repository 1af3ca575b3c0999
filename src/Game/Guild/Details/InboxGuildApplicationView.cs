using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A player who wants to join the guild, with the message.</summary>
public sealed class InboxGuildApplicationView : PoolableObject, IStaticLocalizer
{
    private static readonly LocalizedString GUILD_APPLICATION_QUOTE = LocalizedString.Create("GUILD_APPLICATION_QUOTE", "“{0}”");

    [Set] public required SocialBasicInfoView Applicant { get; init; }
    [Set] public required Label MessageText { get; init; }

    /// <summary>Opens the application. The whole row does the same.</summary>
    [Set] public required DarkenButton OpenButton { get; init; }

    /// <summary>Opens the applicant's profile.</summary>
    [Set] public required DarkenButton PortraitButton { get; init; }

    public void Setup(InboxGuildApplication application, AssetLoader loader)
    {
        Applicant.Setup(application.Applicant, loader, []);
        MessageText.Text = application.Message == "" ? "" : GUILD_APPLICATION_QUOTE.Format(application.Message.ReplaceLineEndings(" "));
    }
}
