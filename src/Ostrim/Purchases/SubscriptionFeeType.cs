namespace Quorvik.Ostrim;

public enum SubscriptionFeeType { Normal, Reduced }
