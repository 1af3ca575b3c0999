namespace QV;

/// <summary>Reports to another company. Players can refuse that, and do until they allow it.</summary>
/// <param name="company">See <see cref="OutsideService.Company"/>.</param>
public abstract class OutsideAnalytics(string company) : GameAnalyticsModule
{
    /// <summary>The lesson that ends the tutorial, as far as other companies are concerned.</summary>
    protected const string SecondBattle = "main_2_battle2";

    public override bool IsThirdParty => true;

    protected OutsideService Service { get; private set; } = null!;

    public override void Start(Analytics analytics) => Service = analytics.Object.Add(new OutsideService { Company = company });

    public override void Stop() => Service.Destroy();

    public override void SetGamerId(string gamerId) => Service.User = gamerId;
}
