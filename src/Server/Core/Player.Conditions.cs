using QV.Config;
using Data = QV.Profile.Player;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>Whether a condition of the content holds, as the player's game would tell.</summary>
    public bool Allows(Gate2? gate) => gate is null || Conditions.Allows(gate);

    /// <summary>They see a copy: a profile that is joined with the configuration is fuller than what is kept of it.</summary>
    private GateContext Conditions
    {
        get
        {
            var copy = new Data();
            Read(Write(Profile), copy);
            copy.Setup(Realm.Config);
            return new(copy, Realm.Config);
        }
    }
}
