using Vantorial.Engine;

namespace QV;

/// <summary>Stands in for the widget's content, and disappears when the widget is set up.</summary>
public sealed class LeaderboardWidgetFallback : StandingWidgetElement
{
    public override void Setup(StandingWidget widget, ITemplateSource view, Component source) => Object.Active = false;
}
