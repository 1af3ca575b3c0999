namespace Quorvik.Ostrim;

public sealed class AdVideoPlay(AdPartner partner) : AdVideoEvent("VideoPlay", partner);
