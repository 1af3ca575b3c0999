using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object as soon as the widget is set up.</summary>
public sealed class LeaderboardWidgetMain : StandingWidgetElement
{
    public override void Setup(StandingWidget widget, ITemplateSource view, Component source) => Object.Active = true;
}
