namespace QV.Config;

public partial class GuildWarActivity : IPvpActivity;
