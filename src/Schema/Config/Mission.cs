namespace QV.Config;

public partial class Mission
{
    public enum FeaturedRewardCategory { Regular, FirstVictory }

    public enum CostCurrency { Currency, RaidTicket }
}
