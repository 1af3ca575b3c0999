using Vantorial.Engine;

namespace QV;

/// <summary>The layout of a prompt, at the root of its template.</summary>
public sealed class UserPrompt : Component
{
    [Set] public required Label TitleText { get; init; }
    [Set] public required Label BodyText { get; init; }
    [Set] public required DarkenButton AcceptButton { get; init; }
    [Set] public required DarkenButton DeclineButton { get; init; }

    /// <summary>Hidden if the prompt has no picture.</summary>
    [Set] public required Image ImageImage { get; init; }

    public void Setup(Config.UserPrompt prompt, Picture? picture, Action<bool> answer)
    {
        (TitleText.Text, BodyText.Text) = ($"{prompt.Title}", $"{prompt.Body}");
        ImageImage.Picture = picture;
        ImageImage.Object.Active = picture is not null;
        Setup(AcceptButton, $"{prompt.AcceptButton}", () => answer(true));
        Setup(DeclineButton, $"{prompt.DeclineButton}", () => answer(false));
    }

    private static void Setup(DarkenButton button, string text, Action press)
    {
        button.Object.NeedBelow<Label>().Text = text;
        button.Setup(_ => press());
    }
}
