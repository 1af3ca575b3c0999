namespace QV.Server;

public sealed partial class Player
{
    internal OpenBattles Battles => new(this);
}
