using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Asks for the name of an account. The game's server accepts names from its own machine, where they are no secret.</summary>
public sealed class LocalPlatformAccount : PlatformAccount
{
    private const string Setting = "localPlatformAccount";
    private const int LongestName = 40;

    public override bool IsAvailable => DebugOptions.ShowDebugOptions;
    public override bool IsSignedIn => Name != "";
    public override bool ShouldAutoSignIn => Name != "";
    public override bool TakesRatings => DebugOptions.ShowDebugOptions;

    private static string Name
    {
        get => World.Current.Service<StoredSettings>().GetText(Setting);
        set
        {
            World.Current.Service<StoredSettings>().Set(Setting, value);
            World.Current.Service<StoredSettings>().Save();
        }
    }

    /// <summary>Before the first screen nobody can answer, so only a known account signs in.</summary>
    public override void SignIn(Action<string> done)
    {
        if (Name != "" || !ThriftServer.Instance.IsAuthenticated)
        {
            done(Name);
            return;
        }
        SceneManager.Instance.StartRoutine(Steps());

        IEnumerator Steps()
        {
            var name = new ModalAnswer<string>(accepted => ModalManager.Instance.PushModal(new InputFieldModalModel
            {
                HeaderText = "Test Account", Placeholder = "somebody@example.org", CharacterLimit = LongestName, MinimumCharacters = 3, Accepted = accepted,
            }));
            yield return name;
            if (name.IsGiven) Name = name.Value!;
            done(name.Value ?? "");
        }
    }

    public override void SignOut(Action<string> done)
    {
        Name = "";
        done("");
    }

    public override void SignInForToken(Action<string> done) => done(Name);
}
