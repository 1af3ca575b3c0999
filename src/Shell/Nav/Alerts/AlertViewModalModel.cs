using Vantorial.Engine;

namespace QV;

/// <summary>
/// A message box above the current screen: a question or a short notice. Texts are in the player's language. Button
/// actions have to dismiss it.
/// </summary>
public sealed class AlertViewModalModel : SceneModel
{
    public override Scene Scene => Scene.AlertViewModal;
    public override bool IsModal => true;

    public string? HeaderText { get; set; }
    public string? BodyText { get; set; }
    public bool ShowCloseButton { get; set; }

    /// <summary>
    /// Replaces the default action of the close button, a tap outside and the back key, which is to close the box.
    /// </summary>
    public Action<object?>? CloseButtonCallback { get; set; }

    /// <summary>From right to left.</summary>
    public List<AlertViewButtonInfo> ButtonInfo { get; } = [];

    /// <summary>Whether a cheering figure looks over its edge instead of the usual one.</summary>
    public bool Greets { get; set; }

    /// <summary>Whether a single button fills the whole row.</summary>
    public bool StretchSingleButton { get; set; }

    /// <summary>Asks a question. Both buttons close it. The answer is whether the player has confirmed.</summary>
    /// <param name="advisesAgainst">Whether the button that cancels is the lit one. Players who don't read press that.</param>
    public static ModalAnswer<bool> Ask(
        string? headerText, string? bodyText, string? cancelText, string? confirmText, bool advisesAgainst = false) => new(answer =>
    {
        return ModalManager.Instance.PushModal(new AlertViewModalModel
        {
            HeaderText = headerText,
            BodyText = bodyText,
            ButtonInfo =
            {
                new(confirmText, _ => Close(true)) { UpperCase = true, DimButton = advisesAgainst },
                new(cancelText, _ => Close(false)) { DimButton = !advisesAgainst },
            },
        });

        void Close(bool isConfirmed)
        {
            ModalManager.Instance.PopModal();
            answer(isConfirmed);
        }
    });

    /// <summary>Shows a notice, which its button closes.</summary>
    /// <returns>Ends when the player has closed it.</returns>
    public static IWait Tell(string? headerText, string? bodyText, string? buttonText) =>
        ModalManager.Instance.PushModal(OneChoice(headerText, bodyText, buttonText, static _ => ModalManager.Instance.PopModal()));

    public static AlertViewModalModel OneChoice(string? headerText, string? bodyText, string? button1Text, Action<object?>? button1Action,
        object? button1Param = null) =>
        new() { HeaderText = headerText, BodyText = bodyText, ButtonInfo = { new(button1Text, button1Action, button1Param) } };

    /// <summary>Creates a box with two buttons: the first cancels, the second confirms.</summary>
    public static AlertViewModalModel TwoChoices(
        string? headerText, string? bodyText, string? button1Text, Action<object?>? button1Action, string? button2Text, Action<object?>? button2Action) =>
        TwoChoicesWithParams(headerText, bodyText, button1Text, button1Action, null, button2Text, button2Action, null);

    public static AlertViewModalModel TwoChoicesWithParams(
        string? headerText, string? bodyText, string? button1Text, Action<object?>? button1Action, object? button1Param,
        string? button2Text, Action<object?>? button2Action, object? button2Param) =>
        new()
        {
            HeaderText = headerText,
            BodyText = bodyText,
            ButtonInfo =
            {
                new(button2Text, button2Action, button2Param) { UpperCase = true },
                new(button1Text, button1Action, button1Param) { DimButton = true },
            },
        };
}
