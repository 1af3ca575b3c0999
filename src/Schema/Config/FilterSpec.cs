namespace QV.Config;

public partial class FilterSpec : IConfigSetup
{
    public List<CardFilter> CardFilters { get; private set; } = [];

    public void Setup(Data data) => CardFilters = CardFilterIds.ConvertAll(id => data.CardFilters[id]);
}
