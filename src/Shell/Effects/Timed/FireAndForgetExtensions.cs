using Vantorial.Engine;

namespace QV;

public static class FireAndForgetExtensions
{
    /// <summary>Keeps the object at least until the routine has ended.</summary>
    /// <returns>The same routine.</returns>
    public static Routine FireAndForget(this SceneObject? go, Routine routine, bool destroyWhenComplete)
    {
        if (!go.IsAlive())
        {
            World.Current.Log.Warning("FireAndForget: the target was null");
            return routine;
        }
        var runner = go.Get<FireAndForget>() is { Waiting: > 0 } busy ? busy : go.Add<FireAndForget>();
        runner.AddRoutine(routine, destroyWhenComplete);
        return routine;
    }

    /// <summary>Destroys the object when all its routines have ended.</summary>
    public static void FireAndForget(this SceneObject go)
    {
        if (go.Get<FireAndForget>() is { Waiting: > 0 } busy) busy.SetDestroy();
        else go.Destroy();
    }
}
