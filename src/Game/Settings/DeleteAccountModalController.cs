using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Deletes the player's account after a confirmation, and restarts the game with a new player.</summary>
public sealed class DeleteAccountModalController : ModalController<DeleteAccountModalModel>
{
    private static readonly LocalizedString Title = LocalizedString.Create("DELETE_ACCOUNT_TITLE", "Delete your account?");
    private static readonly LocalizedString Body = LocalizedString.Create("DELETE_ACCOUNT_BODY", "You will lose all your heroes, items and purchases.");
    private static readonly LocalizedString Keep = LocalizedString.Create("DELETE_ACCOUNT_KEEP", "KEEP IT");
    private static readonly LocalizedString Delete = LocalizedString.Create("DELETE_ACCOUNT_CONFIRM", "DELETE");

    [Set] public required AlertView AlertView { get; init; }

    public override IEnumerator SetupLayout()
    {
        AlertView.SetTexts(Title, Body);
        AlertView.SetButtons([new(Keep, static _ => ModalManager.Instance.PopModal()), new(Delete, _ => StartRoutine(ConfirmDeletion())) { DimButton = true }]);
        AlertView.Arrange();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition) => AlertView.Appear();
    public override IEnumerator AnimateControllerDisappear(Transition transition) => AlertView.Disappear();

    private IEnumerator ConfirmDeletion()
    {
        var deletion = ThriftServer.Instance.Send(new DeleteAccountRequest());
        yield return deletion.Blocking();
        // A restart would close the message that the account still exists.
        if (deletion.Payload is null) yield break;
        yield return null;
        ChromeManager.Instance.RestartApp("");
    }
}
