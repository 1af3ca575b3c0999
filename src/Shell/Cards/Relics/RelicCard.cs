using Vantorial.Engine;

namespace QV;

/// <summary>Gambits are relics too.</summary>
public sealed class RelicCard : ItemCard<RelicCardElement>
{
    public Profile.Relic? LastConfiguredRelic { get; private set; }

    /// <param name="relic">Null shows an empty card.</param>
    public void Setup(Profile.Relic? relic, Component source, bool showScrim)
    {
        LastConfiguredRelic = relic;
        if (relic?.ConfigRelic is null) relic = null;
        foreach (var element in Elements) element.Setup(relic, source, showScrim ? Grey : Color.White);
    }

    public override void ResetForPool()
    {
        LastConfiguredRelic = null;
        base.ResetForPool();
    }
}
