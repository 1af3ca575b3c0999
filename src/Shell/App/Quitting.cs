using Vantorial.Engine;

namespace QV;

/// <summary>Ends the program. The host process provides its own implementation with <c>World.Provide</c>.</summary>
public class Quitting
{
    public virtual void Quit(bool failed) => World.Current.Log.Info("the game ends");
}
