using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Selects the server for the next start: the built-in one or another address.</summary>
public sealed class DebugServerEnvironmentController : SceneController<DebugServerEnvironmentModel>
{
    private static readonly LocalizedString NoAddress = LocalizedString.CreateString("That is not an address");
    private static readonly LocalizedString Rule = LocalizedString.CreateString("It has to begin with https://, or with http:// on this machine.");

    [Set] public required Label CurrentServerEnvironmentLabel { get; init; }
    [Set] public required InputField Address { get; init; }

    public override IEnumerator SetupLayout()
    {
        SetupNavigationBar();
        Address.Text = ServerAddress.Chosen?.AbsoluteUri ?? "";
        RefreshLabel();
        yield break;
    }

    public void UseAddress()
    {
        if (ServerAddress.Read(Address.Text.Trim()) is { } address) Choose(address);
        else ErrorPopup.ShowAlertOne(NoAddress, Rule, LocalizedButtonStrings.OK_UPPERCASE);
    }

    public void UseOwn()
    {
        Address.Text = "";
        Choose(null);
    }

    private void Choose(Uri? address)
    {
        ServerAddress.Chosen = address;
        RefreshLabel();
    }

    private void RefreshLabel() => CurrentServerEnvironmentLabel.Text = $"From the next start on:\n{ServerAddress.ChosenName}";
}
