namespace QV;

public sealed class GuildLandingSceneModel() : PlaceModel(Scene.GuildLanding, "GUILD_LANDING");
