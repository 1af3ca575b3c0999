using Vantorial.Engine;

namespace QV;

/// <summary>One aspect of a leaderboard's widget.</summary>
public abstract class StandingWidgetElement : Component
{
    /// <param name="source">Runs the element's routines.</param>
    public abstract void Setup(StandingWidget widget, ITemplateSource view, Component source);

    /// <summary>Releases what the last set-up has created.</summary>
    public virtual void Recycle() { }
}
