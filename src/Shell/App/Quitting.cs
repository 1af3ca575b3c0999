using Vantorial.Engine;

namespace QV;

/// <summary>How the program ends. It puts its own way in place with <c>World.Provide</c>.</summary>
public class Quitting
{
    public virtual void Quit(bool failed) => World.Current.Log.Info("the game ends");
}
