namespace Quorvik.Ostrim;

public sealed class AdVideoFinished(AdPartner partner) : AdVideoEvent("VideoFinished", partner);
