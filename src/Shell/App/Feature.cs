using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Connects a feature to the shell, which can't reference it. Derive a class in the feature's folder: one instance is
/// created for each world, there is no list to add it to.
/// </summary>
public abstract class Feature
{
    /// <summary>Registers badges, modals and the like. Runs before the first scene is loaded.</summary>
    public virtual void Register(World world) { }

    /// <summary>Creates the analytics back-ends that the feature brings. They start in this order, after the terms are accepted.</summary>
    public virtual IEnumerable<AnalyticsModule> CreateAnalyticsModules() => [];

    /// <summary>Starts the feature's managers. Runs once, after the first sign-in.</summary>
    public virtual void SignedIn() { }

    /// <summary>Sends what an earlier session could not. Runs after each sign-in, and the first screen waits for it. Null if there is nothing.</summary>
    public virtual IEnumerator? CatchUp() => null;

    /// <summary>Returns the screen that this player starts with instead of the main menu, or null.</summary>
    public virtual SceneModel? FirstScreen() => null;

    /// <summary>
    /// Resets the state that belongs to the session. Runs when the game restarts at its loading screen.
    /// </summary>
    public virtual void Restarted() { }

    /// <summary>Sends unsaved changes before the program ends. Returns what to wait for, or null.</summary>
    public virtual IWait? Closing() => null;
}
