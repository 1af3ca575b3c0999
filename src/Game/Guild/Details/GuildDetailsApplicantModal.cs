using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The content of the dialog with an application to the guild.</summary>
public sealed class GuildDetailsApplicantModal : Component, IStaticLocalizer
{
    public static readonly LocalizedString GUILD_DETAILS_APPLICATION_TITLE = LocalizedString.Create("GUILD_DETAILS_APPLICATION_TITLE", "Guild Application");

    [Set] public required SceneObject HeroCardAnchor { get; init; }
    [Set] public required Label NameText { get; init; }
    [Set] public required Label CustomText { get; init; }
    [Set] public required DarkenButton ViewButton { get; init; }
    [Set] public required DarkenButton RejectButton { get; init; }
    [Set] public required DarkenButton AcceptButton { get; init; }

    public void Setup(InboxGuildApplication application, Action view, Action reject, Action accept)
    {
        (NameText.Text, CustomText.Text) = (application.Applicant.Display, application.Message);
        ViewButton.Setup(_ => view());
        RejectButton.Setup(_ => reject());
        AcceptButton.Setup(_ => accept());
        var card = ChromeManager.Instance.Cards.CardForHero(application.Applicant.GetProfileHero(ConfigManager.Data), track: false);
        card.Rect.SetParentAndFill(HeroCardAnchor);
        card.Button.Enabled = false;
    }
}
