namespace csharp QV.Protocol

// The billing service of the game's own server. It stands in where no platform sells anything, and charges nothing.
// Its accounts belong to devices, not to players.

const string BillingProductsUrl = "billing/products"
const string BillingPurchaseUrl = "billing/purchase"
const string BillingOrdersUrl = "billing/orders"
const string BillingConsumeUrl = "billing/consume"

const i32 BillingWeeklyAllowance = 500  // in cents

struct BillingProduct {
  1: required string productId
  2: required i32 cents
  3: required bool isOwned  // whether an order of it isn't consumed, or a subscription runs
}

struct BillingProductsRequest {
  1: required string account
} (path = "BillingProductsUrl")

struct BillingProductsResponse {
  1: required list<BillingProduct> products
  2: optional i32 allowance  // the cents that are left; unset without a limit
}

struct BillingPurchaseRequest {
  1: required string account
  2: required string productId
  3: required string purchaseId  // chosen by the client; a purchase that is sent again returns the same order
  4: required i32 delay = 0  // seconds until the order is paid; only for developers
} (path = "BillingPurchaseUrl")

struct BillingPurchaseResponse {
  1: required BillingOutcome outcome
  2: optional BillingOrder order
}

enum BillingOutcome {
  Paid = 0
  Pending = 1
  AlreadyOwned = 2
  OverAllowance = 3
  Unavailable = 4
}

struct BillingOrder {
  1: required string orderId
  2: required string productId
  3: required bool isSubscription
  4: required string receipt
  5: required string signature
}

struct BillingOrdersRequest {
  1: required string account
  2: required bool withSubscriptions
} (path = "BillingOrdersUrl")

// Orders that are paid and not consumed, and running subscriptions.
struct BillingOrdersResponse {
  1: required list<BillingOrder> orders
  2: optional i32 nextPayment  // seconds until the next pending order is paid
}

struct BillingConsumeRequest {
  1: required string account
  2: required string orderId
} (path = "BillingConsumeUrl")

struct BillingConsumeResponse {}
