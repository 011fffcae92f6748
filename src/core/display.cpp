/*
 * Works out which part of the design surface stays visible when it covers a screen, and takes the
 * edges and anchor points from that part.
 */
#include "core/display.h"

#include "stage/window.h"

Display::Display()
    : Display(stage::Window::current() ? stage::Window::current()->picturePixels() : stage::designSize) {}

Display::Display(stage::Size pixels) : sizeInPixels(pixels), size(stage::designSize) {
    width = size.width, height = size.height;
    cx = width / 2, cy = height / 2;
    // The larger ratio leaves no gap and crops the other direction. For 960 x 720 pixels the
    // factor is 1, so x runs from 160 to 1120 and `scale` is 0.75.
    const double factor = std::max(pixels.width / width, pixels.height / height);
    visibleSize = {pixels.width / factor, pixels.height / factor};
    visibleOrigin = {(width - visibleSize.width) / 2, (height - visibleSize.height) / 2};
    left = visibleOrigin.x, right = left + visibleSize.width;
    bottom = visibleOrigin.y, top = bottom + visibleSize.height;
    scale = visibleSize.width / width;

    center = {cx, cy};
    left_top = {left, top}, left_center = {left, cy}, left_bottom = {left, bottom};
    right_top = {right, top}, right_center = {right, cy}, right_bottom = {right, bottom};
    top_center = {cx, top}, bottom_center = {cx, bottom};
}
