using System.Runtime.ExceptionServices;
using QV.Config;
using Vantorial.Engine;
using Xunit.Sdk;
using World = Vantorial.Engine.World;

namespace QV.Tests;

/// <summary>A base class for tests of screens. It runs the whole game with its server.</summary>
public abstract class ScreenTest : IDisposable
{
    private readonly IDisposable _entered;
    private readonly int _thread = Environment.CurrentManagedThreadId;
    private bool _hasFailed;

    private protected TestGame Game { get; } = new();

    protected World World => Game.World;
    protected Driver Driver => Game.Driver;
    protected static Data Data => ConfigManager.Data;
    protected static Profile.Player Me => ProfileManager.Player;

    protected ScreenTest()
    {
        AppDomain.CurrentDomain.FirstChanceException += NoteFailure;
        _entered = World.Enter();
        GameParts.AddTo(World);
        GalleryParts.AddTo(World);
        World.Service<AutomaticModals>().Muted.UnionWith([ModalOrder.Messages, ModalOrder.QuestNews, ModalOrder.QuestRewards, ModalOrder.RegionReward]);
        Analytics.Instance.Add(new TallixAnalytics());
        Game.SignIn();
        // Skip the questions for new players.
        StartupManager.Instance.LegalizedSetup();
        // The prices and orders of the store, and whatever else follows the sign-in.
        Driver.Until(static () => StoreManager.Instance.IsStartupCompleted, "the store");
        Driver.UntilAnswered();
    }

    /// <summary>If the test has failed, also reports the errors that the game has logged, which often are the reason.</summary>
    public void Dispose()
    {
        AppDomain.CurrentDomain.FirstChanceException -= NoteFailure;
        var errors = Game.Errors();
        List<string> unreported;
        lock (Game.Log) unreported = Game.Log.FindAll(static line => line.Contains("failed to report", StringComparison.Ordinal));
        _entered.Dispose();
        Game.Dispose();
        GC.SuppressFinalize(this);
        Assert.Empty(unreported);
        if (_hasFailed && errors.Count > 0) throw new InvalidOperationException($"The game has logged errors:\n{string.Join('\n', errors)}");
    }

    private void NoteFailure(object? sender, FirstChanceExceptionEventArgs thrown) =>
        _hasFailed |= Environment.CurrentManagedThreadId == _thread && thrown.Exception is IAssertionException or TimeoutException;

    protected void Open(SceneModel model)
    {
        SceneManager.Instance.PushScene(model);
        Settle();
        Assert.Same(model, SceneManager.Instance.SceneController?.SceneModel);
    }

    /// <summary>Opens another screen, and returns from it.</summary>
    protected void LookAway()
    {
        Open(new SettingsSceneModel());
        SceneManager.Instance.PopScene();
        Settle();
    }

    protected void Settle() => Driver.Settle();
    protected void Press(string text) => Driver.Press(text);
    protected bool Shows(string text) => Driver.Shows(text);

    /// <summary>Returns all texts on the current screen, from the top down.</summary>
    protected List<string> Texts() => [.. SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<Label>().Select(label => label.Text)];

    /// <summary>Adds an event, and returns a condition for it. Times are in seconds from now.</summary>
    protected static Gate2 During(string id, double begins, double ends, double margin = 0)
    {
        Data.Events[id] = new(id, At(begins - margin), At(begins), At(ends), At(ends + margin), 0, "");
        return new() { Event = new([id], EventPhases.Main) };

        static DateTimeUTC At(double seconds)
        {
            var moment = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(seconds));
            moment.Unix /= 1000;
            return moment;
        }
    }
}
