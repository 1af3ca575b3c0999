using Vantorial.Engine;

namespace QV;

/// <summary>Stays at the original place of an element that was moved to another part of the screen, so that its view still finds it.</summary>
public interface IElementProxy : IContentCheck
{
    /// <summary>The moved object.</summary>
    SceneObject? Proxy { get; }

    /// <summary>Finds calls that would never end. Each kind of proxy forwards a call of its own.</summary>
    IEnumerable<string> IContentCheck.FindMistakes()
    {
        List<IElementProxy> reached = [this];
        for (var i = 0; i < reached.Count; i++)
        {
            if (reached[i].Proxy.Live() is not { } original) continue;
            var next = original.GetAllBelow<IElementProxy>(inactiveToo: true).FindAll(other => other.GetType() == GetType());
            if (next.Contains(this)) return ["proxy names an object that contains the proxy itself, or another one that leads back to it"];
            reached.AddRange(next.Except(reached));
        }
        return [];
    }
}
