module.exports = { registerAsset: () => 1, getAssetByID: () => undefined };
