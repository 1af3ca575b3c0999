using System.Collections;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace QV;

/// <summary>Compares the results of all test conditions, on the client and on the server, with the expected ones. Failures come first.</summary>
public sealed class TestGatesView : Component
{
    /// <summary>Numbers begin at 2.</summary>
    private const int FirstNumber = 2;

    [Set] public required SceneObject List { get; init; }

    /// <summary>Opens the list in a dialog.</summary>
    public static void Open() => ModalManager.Instance.PushModal(new GenericPrefabModel("Test Gates")
    {
        TitleText = "TEST GATES", Prefab = "debug/testGates", TopPaddingHeight = 0, OverridePopupWidth = 304, ShowFadeScrims = true,
        ConfigureCB = static (content, _) => content.Need<TestGatesView>().Setup(),
    });

    public void Setup() => StartRoutine(SetupCR());

    private IEnumerator SetupCR()
    {
        var data = ConfigManager.Data;
        var response = ThriftServer.Instance.Send(new EvalGatesRequest([.. data.TestGates!.Select(test => data.Gates2![test.Gates])]));
        yield return response;
        if (response.Payload is { } answer) DoClientAndReport(answer);
    }

    private void DoClientAndReport(EvalGatesResponse answer)
    {
        var failures = 0;
        foreach (var (index, (test, onServer)) in ConfigManager.Data.TestGates!.Zip(answer.Results).Index())
        {
            var onClient = UnlockUtils.HandleGate(ConfigManager.Data.Gates2![test.Gates], test.ForUnlock);
            var passes = onClient == test.Result && onServer == test.ResultServer;
            var row = List.Make("debug/testGate");
            row.Need<Label>().Text = $"{index + FirstNumber}: {test.Gates}\nwant: {test.Result} got: {MaybeRed(onClient, onClient != test.Result)}"
                + $" got.server: {MaybeRed(onServer, onServer != test.ResultServer)}\n{(passes ? "<color=#8af0a0>ok</color>" : MaybeRed("FAIL", true))}";
            if (!passes) row.SiblingIndex = failures++;
        }
    }

    private static string MaybeRed(object value, bool red) => red ? $"<color=#ff8a7a>{value}</color>" : $"{value}";
}
