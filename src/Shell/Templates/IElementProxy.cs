using Vantorial.Engine;

namespace QV;

/// <summary>Stays at the original place of an element that was moved to another part of the screen, so that its view still finds it.</summary>
public interface IElementProxy : IContentCheck
{
    /// <summary>The moved object.</summary>
    SceneObject? Proxy { get; }

    IEnumerable<string> IContentCheck.FindMistakes() =>
        Proxy.Live()?.GetAllBelow<IElementProxy>(inactiveToo: true).Contains(this) == true ? ["proxy names an object that contains the proxy itself"] : [];
}
