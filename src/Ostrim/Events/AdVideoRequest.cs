namespace Quorvik.Ostrim;

public sealed class AdVideoRequest(AdPartner partner) : AdVideoEvent("VideoRequest", partner);
